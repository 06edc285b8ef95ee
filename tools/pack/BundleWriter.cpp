/*
 * Writes one bundle as a zip archive: its atlases, then the index that describes them, then its
 * other files. WriteBundle lets AddPictures cut the pictures out of their products, pack them and
 * fill the index, which is therefore complete before it is written. The archive grows under a
 * temporary name and takes its final one only in Finish(), so an exception on the way leaves an
 * earlier bundle in place.
 */
#include "tools/pack/BundleWriter.h"

#include "engine/data/Json.h"
#include "tools/pack/Atlas.h"

#include <algorithm>
#include <deque>
#include <mutex>
#include <zip.h>

namespace tools {

using engine::BundleIndex;

namespace {

// Call Add() for each file and then Finish() once. Without Finish() the destructor discards the
// archive, and nothing appears at the path.
class ArchiveWriter {
public:
    explicit ArchiveWriter(Path path) : _path(std::move(path))
    {
        // Bundles are written in parallel. But until the library's first zip_open() has ended, others may
        // return archives that can only be read.
        static std::mutex opening;
        const std::lock_guard lock(opening);
        // ZIP_CREATE opens an existing file and adds to it, so what an interrupted run left has to
        // go first.
        std::filesystem::remove(Unfinished());
        int code = ZIP_ER_OK;
        _archive.reset(zip_open(Unfinished().c_str(), ZIP_CREATE, &code));
        if (_archive == nullptr) {
            zip_error_t error;
            zip_error_init_with_code(&error, code);
            Fail(zip_error_strerror(&error));
        }
    }

    void Add(const std::string& name, std::string content)
    {
        zip_t* archive = _archive.get();
        // The library gets a pointer to these bytes and no copy. A deque leaves its elements where
        // they are as it grows; a vector would move them, and short strings keep their characters
        // inside themselves.
        const std::string& kept = _contents.emplace_back(std::move(content));
        const zip_int64_t index =
            zip_file_add(archive, name.c_str(), zip_source_buffer(archive, kept.data(), kept.size(), 0), 0);
        // Adding a name that the archive already has fails too, as no flag allows overwriting.
        Expect(index >= 0);
        const auto place = static_cast<zip_uint64_t>(index);
        // These are compressed already.
        if (name.ends_with(".qoi") || name.ends_with(".ogg"))
            zip_set_file_compression(archive, place, ZIP_CM_STORE, 0);
        // The same content gives the same archive.
        zip_file_set_mtime(archive, place, 0, 0);
    }

    void Finish()
    {
        // If this fails, the archive still exists: Expect() reads the reason from it, and the
        // destructor discards it.
        Expect(zip_close(_archive.get()) == 0);
        // A successful zip_close() has freed the archive, so the pointer must not free it again.
        _archive.release();
        std::filesystem::rename(Unfinished(), _path);
    }

private:
    // In the folder of the final file, so that renaming needn't copy between file systems.
    Path Unfinished() const { return _path.string() + ".part"; }
    void Expect(bool isGood) const
    {
        if (!isGood)
            Fail(zip_strerror(_archive.get()));
    }
    [[noreturn]] void Fail(const std::string& reason) const
    {
        throw std::runtime_error(_path.string() + " can't be written: " + reason);
    }

    Path _path;
    // Kept until zip_close(), which reads them.
    std::deque<std::string> _contents;
    // Declared after _contents and so destroyed before it, while the buffers still exist.
    std::unique_ptr<zip_t, decltype(&zip_discard)> _archive{nullptr, &zip_discard};
};

// Cuts pictures out of the products. Keeps only the last product in memory, since the pictures of a product
// follow one another.
class PictureCutter {
public:
    explicit PictureCutter(const Workshop& workshop) : _workshop(workshop) {}

    Image Get(const Picture& picture)
    {
        // The hash is empty at first, so the first picture loads its product.
        if (_hash != picture.product.Hash) {
            _product = Image::FromQoi(_workshop.Get(picture.product));
            _hash = picture.product.Hash;
        }
        // The cut counts in cells of a grid. In a product of 512 x 256 pixels with 4 columns and 2
        // rows a cell has 128 x 128 pixels; column 1, row 0, width 2 and height 1 then give 256 x
        // 128 pixels from (128, 0).
        const Picture::Cut& cut = picture.cut;
        const int width = _product.Width / cut.Columns, height = _product.Height / cut.Rows;
        Image image =
            _product.Cut(cut.Column * width, cut.Row * height, cut.Width * width, cut.Height * height);
        if (!picture.Drawing.empty() &&
            std::ranges::all_of(image.Pixels, [](int value) { return value == 0; }))
            throw std::runtime_error("'" + picture.Key + "' is drawn, but shows nothing");
        return image;
    }

private:
    const Workshop& _workshop;
    std::string _hash;
    Image _product;
};

// Draws the pictures into atlases and lists them in the index.
void AddPictures(const std::vector<Picture>& pictures, const Workshop& workshop, BundleIndex& index,
                 ArchiveWriter& archive)
{
    // Files are named by their position in the index: "0.qoi", "1.qoi" and so on.
    const auto add = [&](const Image& image, engine::Filter filter) {
        index.Atlases.push_back({.File = std::to_string(index.Atlases.size()) + ".qoi",
                                 .Width = image.Width,
                                 .Height = image.Height,
                                 .filter = filter});
        archive.Add(index.Atlases.back().File, image.ToQoi());
    };
    // Refers to the atlas added last, so call add() for the atlas before placing its pictures.
    const auto place = [&](const Picture& picture, const Image& drawn, int x, int y) {
        BundleIndex::Picture& entry = index.Pictures.emplace_back(picture.Settings);
        entry.Key = picture.Key;
        entry.Atlas = static_cast<int>(index.Atlases.size()) - 1;
        entry.X = x;
        entry.Y = y;
        entry.Width = drawn.Width;
        entry.Height = drawn.Height;
    };

    PictureCutter cutter(workshop);
    // An atlas has a single filter, so pictures with different ones can't share it.
    for (const engine::Filter filter : {engine::Filter::Scaled, engine::Filter::Nearest}) {
        std::vector<const Picture*> shared;
        std::vector<Image> images;
        std::vector<std::string> things;
        for (const Picture& picture : pictures) {
            if (picture.filter != filter)
                continue;
            Image image = cutter.Get(picture);
            if (picture.IsAlone) {
                add(image, filter);
                place(picture, image, 0, 0);
                continue;
            }
            shared.push_back(&picture);
            things.push_back(picture.Drawing);
            images.push_back(std::move(image));
        }
        // `shared`, `images` and `things` run in parallel, and at.Picture is a position in them,
        // not in `pictures`.
        for (const Atlas& atlas : PackAtlases(images, things)) {
            add(atlas.image, filter);
            for (const Atlas::Place& at : atlas.Places)
                place(*shared[at.Picture], images[at.Picture], at.X, at.Y);
        }
    }
}

} // namespace

void WriteBundle(const ContentBundle& bundle, int version, const Workshop& workshop, const Path& file)
{
    ArchiveWriter archive(file);
    BundleIndex index{.Version = version};
    AddPictures(bundle.Pictures, workshop, index, archive);
    for (const Sheet& sheet : bundle.Sheets)
        index.Sheets.push_back({.Key = sheet.Key, .Pictures = sheet.Pictures});
    archive.Add(BundleIndex::FileName, engine::ToJson(index));
    for (const ContentFile& content : bundle.Files)
        archive.Add(content.Name, content.product ? workshop.Get(*content.product) : content.Content);
    archive.Finish();
}

} // namespace tools
