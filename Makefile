PAQUETS := g++ cmake ninja-build ccache mold qt6-base-dev libgl-dev libicu-dev zlib1g-dev libgtest-dev libbenchmark-dev fonts-dejavu-core fonts-liberation

FUZZ_SECONDES ?= 60

.PHONY: run test bench fuzz paquets dev release

run: paquets
	cmake --preset release > /dev/null
	cmake --build --preset release --target atelier
	cmake/lance.sh

test: dev
	QT_QPA_PLATFORM=offscreen ctest --preset dev -j$$(nproc)

bench: release
	QT_QPA_PLATFORM=offscreen build/release/bin/banc

# Damaged files for as long as one likes: make fuzz FUZZ_SECONDES=600
fuzz: dev
	FUZZ_SECONDES=$(FUZZ_SECONDES) QT_QPA_PLATFORM=offscreen build/dev/bin/essais_fuzz

dev release: paquets
	cmake --preset $@ > /dev/null
	cmake --build --preset $@

paquets:
	@cmake/installe.sh $(PAQUETS)
