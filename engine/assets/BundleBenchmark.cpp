/*
 * Times how long a bundle takes to read and to load. Each benchmark first builds a synthetic
 * bundle on the disk, outside the timed loop. One benchmark then only opens the archive and reads
 * its files, while the other loads the bundle through a BundleStore, so the difference between
 * them shows roughly what parsing, decoding and making the assets cost.
 */
#include "engine/assets/BundleIndex.h"
#include "engine/assets/BundleStore.h"
#include "engine/data/Archive.h"
#include "engine/data/Json.h"
#include "engine/storage/Files.h"
#include "engine/testing/TemporaryFolder.h"

#include <benchmark/benchmark.h>
#include <nlohmann/json.hpp>

#define QOI_NO_STDIO
#include <qoi.h>

namespace engine {
namespace {

// A bundle like the game's: 100 pictures in an atlas of 2048 x 1024 pixels, and 50 templates.
class Bundle {
public:
    Bundle()
    {
        constexpr int width = 2048, height = 1024, cell = 160;
        std::vector<std::uint8_t> pixels;
        // Shapes on a transparent ground, as in the game's atlases.
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x) {
                // Both run from -80 to 79 around the middle of a cell. Inside the circle of radius
                // 70 they stay within -70 and 70, so dx + 80 lies between 10 and 150 and fits in a
                // byte. Outside it all four channels are 0, which is transparent also with
                // premultiplied alpha.
                const int dx = x % cell - cell / 2, dy = y % cell - cell / 2;
                const bool isInside = dx * dx + dy * dy < 70 * 70;
                for (const int value : {dx + 80, dy + 80, (dx + dy) / 2 + 80, 255})
                    pixels.push_back(static_cast<std::uint8_t>(isInside ? value : 0));
            }
        const qoi_desc facts{.width = width, .height = height, .channels = 4, .colorspace = QOI_SRGB};
        int size = 0;
        // The encoder allocates with malloc, hence std::free as the deleter.
        const std::unique_ptr<void, decltype(&std::free)> picture(qoi_encode(pixels.data(), &facts, &size),
                                                                  &std::free);
        BundleIndex index{.Version = 1, .Atlases = {{.File = "0.qoi", .Width = width, .Height = height}}};
        for (int i = 0; i < 100; ++i)
            index.Pictures.push_back({.Key = "picture_" + std::to_string(i), .Width = cell, .Height = cell});

        const std::filesystem::path content = _folder / "content";
        std::filesystem::create_directories(content);
        // Failures are gathered here and tested once before packing, since Pack() takes the folder
        // as it is at that moment.
        bool isWritten =
            WriteFile(content / "0.qoi", {static_cast<char*>(picture.get()), std::size_t(size)}) &&
            WriteFile(content / BundleIndex::FileName, ToJson(index));
        for (int i = 0; i < 50; ++i)
            isWritten &= WriteFile(content / ("template_" + std::to_string(i) + ".json"),
                                   R"({"children": {"a": {"Transform": {"position": [1, 2]}}, "b": {}}})");
        if (!isWritten || !Archive::Pack(content, File()))
            throw std::runtime_error("The bundle can't be written.");
    }

    // Lies beside the content folder, not in it, so the archive isn't among the files that are
    // packed.
    std::filesystem::path File() const { return _folder / "bundle"; }

private:
    testing::TemporaryFolder _folder;
};

// Measures only the disk and the checksums.
void ReadBundleFile(benchmark::State& state)
{
    const Bundle bundle;
    for (auto _ : state) {
        const std::optional<Archive> archive = Archive::Open(bundle.File());
        for (const std::string& name : archive->Names())
            benchmark::DoNotOptimize(archive->Read(name));
    }
}
BENCHMARK(ReadBundleFile)->Unit(benchmark::kMillisecond);

void LoadBundle(benchmark::State& state)
{
    const Bundle bundle;
    for (auto _ : state) {
        // A new container in each round starts with an empty store, so no round profits from the
        // one before. Its construction and destruction are part of the measured time.
        Container container;
        BundleStore& store = container.Add<BundleStore>();
        container.Open();
        // Counting the templates makes the benchmark fail if a load succeeds but drops some of the
        // 50.
        if (!store.LoadNow("bundle", bundle.File()) || store.FindAll<Template>("bundle").size() != 50)
            state.SkipWithError("It can't be loaded.");
    }
}
BENCHMARK(LoadBundle)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace engine
