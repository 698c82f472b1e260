PAQUETS := g++ clang-format cmake ninja-build ccache mold qt6-base-dev qt6-translations-l10n libqt6svg6 qt6-image-formats-plugins libgl-dev libicu-dev libsqlite3-dev libhunspell-dev hunspell-fr-classical hunspell-en-us libpugixml-dev zlib1g-dev libgtest-dev libbenchmark-dev fonts-dejavu-core fonts-liberation fonts-materialdesignicons-webfont pkgconf

FUZZ_SECONDES ?= 60

.PHONY: donnees run test bench fuzz paquets dev release

run: paquets
	cmake --preset release > /dev/null
	cmake --build --preset release --target atelier
	cmake/lance.sh

test: dev
	QT_QPA_PLATFORM=offscreen ctest --preset dev -j$$(nproc)

bench: paquets
	cmake --preset release > /dev/null
	cmake --build --preset release --target banc
	QT_QPA_PLATFORM=offscreen build/release/bin/banc

# Each reader of stored data under libFuzzer, for as long as one likes: make fuzz FUZZ_SECONDES=600
fuzz: paquets
	@cmake/installe.sh libclang-rt-dev
	cmake --preset fuzz > /dev/null
	cmake --build --preset fuzz --target fuzzeur
	cmake/fuzz.sh build/fuzz/bin/fuzzeur $(FUZZ_SECONDES)

# The style sheets that come with the program, from data/styles/standard.styles.
donnees: paquets
	cmake --preset release > /dev/null
	cmake --build --preset release --target atelier
	data/styles/tools/donnees.sh build/release/bin/atelier

dev release: paquets
	cmake --preset $@ > /dev/null
	cmake --build --preset $@

paquets:
	@cmake/installe.sh $(PAQUETS)
