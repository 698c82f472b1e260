PAQUETS := g++ cmake ninja-build ccache mold qt6-base-dev libgl-dev libicu-dev zlib1g-dev libgtest-dev libbenchmark-dev fonts-dejavu-core fonts-liberation

.PHONY: run test bench paquets dev release

run: paquets
	cmake --preset release > /dev/null
	cmake --build --preset release --target atelier
	cmake/lance.sh

test: dev
	QT_QPA_PLATFORM=offscreen ctest --preset dev -j$$(nproc)

bench: release
	QT_QPA_PLATFORM=offscreen build/release/bin/banc

dev release: paquets
	cmake --preset $@ > /dev/null
	cmake --build --preset $@

paquets:
	@cmake/installe.sh $(PAQUETS)
