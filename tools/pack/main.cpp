/*
 * Runs the packer from the command line and reports through the exit code: 2 for a wrong number of
 * arguments, 1 if there were problems, 0 otherwise. What the packer throws joins the problems it
 * adds itself, and all are printed to stderr. Apart from that, a registered check searches the
 * game's sources for terms looked up by literal names and expects each to exist.
 */
#include "board/data/ItemId.h"
#include "engine/assets/ContentCheck.h"
#include "engine/text/Localization.h"
#include "tools/pack/Packer.h"

#include <chrono>
#include <cstdio>
#include <fmt/format.h>
#include <regex>

namespace {

// Terms that the game's code looks up by name: `_localization.Find("finished")`, also one of two names behind
// a question mark. Names that are put together while the game runs can't be seen here.
void CheckTermsInCode(engine::ContentCheck& check)
{
    // In `_localization.Find(isWon ? "won" : "lost")` the optional part skips `isWon ?`, then the
    // groups catch "won" and "lost". Without a question mark the second group is empty, which the
    // loop below passes over. The first letter is left out so that `Localization` matches, too.
    const std::regex lookUp(
        R"re(ocalization\.(?:Find|Format)\(\s*(?:[^"?;]*\?\s*)?"(\w+)"(?:\s*:\s*"(\w+)")?\s*[,)])re");
    for (const tools::Path& file : tools::FilesIn(tools::Path(TOOLS_FOLDER) / "../game")) {
        const std::string name = file.filename();
        if (!name.ends_with(".cpp") || name.ends_with("Test.cpp"))
            continue;
        check.Where = name;
        const std::string code = tools::ReadFile(file);
        for (std::sregex_iterator found(code.begin(), code.end(), lookUp), end; found != end; ++found)
            for (const std::string& term : {(*found)[1].str(), (*found)[2].str()})
                if (!term.empty())
                    check.Expect<engine::Term>(term);
    }
}
REGISTER_CHECK(CheckTermsInCode);

} // namespace

int main(int count, char** arguments)
{
    // The program's own name counts as well, so this asks for four arguments.
    if (count != 5) {
        fmt::print(
            stderr,
            "pack CONTENT BUNDLES PRODUCTS SYNTHESIZER\n"
            "Packs the folder CONTENT into the folder BUNDLES, as far as it has changed. Drawn pictures and\n"
            "sounds are kept in the folder PRODUCTS, which may be deleted.\n");
        return 2;
    }
    const auto start = std::chrono::steady_clock::now();
    tools::Problems problems;
    std::vector<std::string> packed;
    problems.Catch("", [&] {
        packed = tools::Packer({.Content = arguments[1],
                                .Bundles = arguments[2],
                                .Products = arguments[3],
                                .Synthesizer = arguments[4]},
                               &game::ItemId::FindByName)
                     .Pack(problems);
    });
    for (const std::string& problem : problems.All())
        fmt::print(stderr, "{}\n", problem);
    if (!problems.IsEmpty())
        return 1;
    const std::chrono::duration<double> duration = std::chrono::steady_clock::now() - start;
    if (!packed.empty())
        fmt::print("Packed {} in {:.1f} s\n", fmt::join(packed, ", "), duration.count());
    return 0;
}
