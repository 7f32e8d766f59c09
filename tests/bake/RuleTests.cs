/*
 * Proves that each design rule notices a mistake, by breaking the real content in memory and never
 * on disk. The content files are read once into a dictionary that all cases share. AssertReported
 * splits a marked change into the right and the wrong text, replaces one by the other in a copy of
 * the dictionary, and passes the copy to Check. Check parses all files again and returns the
 * errors of Design.Check, among which the expected message must be found. Other errors may occur
 * as well, because one wrong value can break several rules.
 */
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Corvane.Bake.Records.Rules;

namespace Corvane.Bake.Tests;

/// <summary>Changes one value of the game's content at a time, and checks that the content build reports the rule that it breaks.</summary>
/// <remarks>
/// <para>Each test case consists of a file in the folder <c>content</c>, a piece of its text, and a part of the expected message. In the piece of text,
/// <c>&lt;6 -> 9></c> means that the file contains a 6, which the test replaces by a 9. A final <c>true</c> means that the piece occurs several times,
/// and that all of them change.</para>
/// <para>The rules compare records of many files, so they need the complete content of the game. If a case fails because this content has changed,
/// adapt the piece of text.</para>
/// </remarks>
public partial class RuleTests
{
    /// <summary>
    /// The keys are bare file names, as the test cases and Check use them, and subfolders aren't
    /// searched. All cases share this dictionary, so a test must change a copy.
    /// </summary>
    static readonly Dictionary<string, string> Files = Directory.GetFiles(Folder(), "*.json").ToDictionary(path => Path.GetFileName(path), File.ReadAllText);

    /// <summary>
    /// The other tests depend on this one: if the unchanged content already caused an expected
    /// message, a case could pass without its mistake being noticed.
    /// </summary>
    [Fact]
    public void ContentOfTheGameBreaksNoRule() => Assert.Empty(Check(Files));

    /// <summary>
    /// The numbers in a message come from the changed record: potatoCrisps now has 200 for its 55
    /// coins. The case with "money:1" needs the final true, because the same piece occurs in
    /// several recipes. After "carrot:2" becomes "beet:2", that recipe no longer yields carrots, so
    /// the error names the carrot and not the recipe.
    /// </summary>
    [Theory]
    [InlineData("items.json", """["wheat", "Crop", <0.3 -> 0.01>""", "wheat: cashCost is too low")]
    [InlineData("items.json", """["scarf", "Goods", 10.6, 6.5, 38, <106 -> 120>]""",
        "scarf: players could make a profit: they get it or its ingredients (the cheapest is yarn)")]
    [InlineData("items.json", """["potatoCrisps", "Goods", 5.5, 4.5, <20 -> 200>, 55]""", "potatoCrisps has the most for its value: 200 for 55 coins")]
    [InlineData("recipes.json", """[2, 4, <"6m" -> "0s">, "corn:3 egg", "cornMuffin"]""", "bakery: recipe 2 has no duration")]
    [InlineData("recipes.json", """[2, <4 -> 2>, "6m", "corn:3 egg", "cornMuffin"]""", "bakery: recipe 2 is available before its ingredients")]
    [InlineData("recipes.json", """[2, 1, <"5m" -> "5h">, "", "corn:2", """, "field: crops of higher levels")]
    [InlineData("recipes.json", """m", <"" -> "money:1">, """, "field: one crop of level 1 must be free", true)]
    [InlineData("recipes.json", """wheat:2", <"wheatField" -> null>""", "field: recipe 1 has no progressView")]
    [InlineData("recipes.json", """<"carrot:2" -> "beet:2">, "carrotField""", "carrot: players can't obtain it repeatedly")]
    public void WrongItemsAndRecipesAreReported(string file, string change, string message, bool isRepeated = false) =>
        AssertReported(file, change, message, isRepeated);

    /// <summary>
    /// These cases make the start of the game impossible or too hard: too little money or feed, a
    /// first order for 2 breads instead of one, or goods that are asked for too early. The last one
    /// lowers the experience for a level from 40 to 20, which breaks the rising order of the
    /// levels.
    /// </summary>
    [Theory]
    [InlineData("settings.json", """money:<300 -> 50> cash:30""", "new players can't pay for the bakery")]
    [InlineData("settings.json", """feed:<9 -> 2>""", "new players have no feed for their cows")]
    [InlineData("orderboard.json", """["<bread -> bread:2> milk""", "new players don't have enough bread for the first order")]
    [InlineData("orderboard.json", """wheat milk bread <corn -> egg>""", "simple orders ask for egg too early")]
    [InlineData("orderboard.json", """levelRange": [<5 -> 3>, 9]""", "deleteMeGenerator begins before")]
    [InlineData("settings.json", """[<40 -> 20>, "money:90""", "each level must need more experience")]
    public void ObstaclesForNewPlayersAreReported(string file, string change, string message) => AssertReported(file, change, message);

    /// <summary>
    /// Nothing between the arrow and the closing bracket means that the text is deleted, so a list
    /// of prices becomes one entry too short. In the case of skipped time, 30 minutes would cost 16
    /// while an hour costs 10. The quote after the 2 of the productId belongs to the change, so
    /// that a longer number starting with 2 isn't matched.
    /// </summary>
    [Theory]
    [InlineData("settings.json", """[<125 -> 95>, "money:40""", "each enlargement of the barn must add space")]
    [InlineData("settings.json", """[125, "money:40 <plank:2 -> plank:60>"]""", "the materials for enlargement 1 ")]
    [InlineData("settings.json", """<, ["cash:15"] -> >""", "some slots of factories have no price")]
    [InlineData("settings.json", """["30m", <6 -> 16>], ["1h", 10]""", "must rise with the skipped time", true)]
    [InlineData("trade.json", """<, ["money:16000"] -> >""", "some ships have no price")]
    [InlineData("trade.json", """<, [210, "money:9000"] -> >""", "some planes have no price")]
    [InlineData("shop.json", """corvane.cash.<2" -> 3">""", "another package also has the productId 'corvane.cash.3'")]
    public void WrongPricesAreReported(string file, string change, string message, bool isRepeated = false) =>
        AssertReported(file, change, message, isRepeated);

    /// <summary>
    /// The second number of a bundle is its level, so the message mentions level 5 after 8 became
    /// 5. Raising the third number from 6 to 9 makes it equal to the fourth, which leaves no
    /// discount. The last case misspells the key of a text, so the message names the key that is
    /// now missing.
    /// </summary>
    [Theory]
    [InlineData("trade.json", """[1, <8 -> 5>, 6, 9, 33, """, "bundle 1 contains goods that aren't available at level 5")]
    [InlineData("trade.json", """[1, 8, <6 -> 9>, 9, 33, """, "bundle 1 has no discount")]
    [InlineData("trade.json", """["<wheat -> salt>:6"]""", "one of the first ships asks for goods too early")]
    [InlineData("trade.json", """minLevel": 6, "showDuration": <"20m" -> "20d">""", "each cooldown must be longer than showDuration")]
    [InlineData("trade.json", """HydroplaneIsland.<saltIsland -> saltIland>""", """saltIsland: there is no name: add ["HydroplaneIsland.saltIsland", """)]
    public void WrongOffersOfTradersAreReported(string file, string change, string message) => AssertReported(file, change, message);

    /// <summary>
    /// The error often belongs to another record than the changed one: a larger building in
    /// buildings.json is reported for HomeScene, because the rule adds up what has to fit there. In
    /// land.json, four characters replace four others, so the rows of the map keep their length and
    /// only the road is wrong.
    /// </summary>
    [Theory]
    [InlineData("farm.json", """["cowshed", <6, 1 -> 5, 5>]""", "there is no room for cowshed at 5, 5")]
    [InlineData("farm.json", """true, <"0 2 4" -> "0 2">]""", "HomeScene: a neighbour of area 4")]
    [InlineData("farm.json", """[6, <"0 1 2 3 4 5 6 7" -> "0 1 2 3 4 5 6">]""", "HomeScene: the roads of a new farm")]
    [InlineData("farm.json", """<["1m", { "level": 4, "population": 11 }, "money:310 plank:2"], -> >""", "areas have a price, but players can buy")]
    [InlineData("buildings.json", """3, "sizeY": <3 -> 150>, "height": 1.2,""", "HomeScene: at level 25 the buildings")]
    [InlineData("buildings.json", """[22, <175 -> 1750>, "5h", "money:3600", "exp:340"]""", "bakery: at level 22 the town can't have 1750 people")]
    [InlineData("tutorial.json", """bakeryCameraFocus": [3.5, <2.5 -> 6.5>]""", "there is no room for the bakery")]
    [InlineData("land.json", """..........<rrrr -> .rrr>""", "blockMap must contain the roads of a new farm", true)]
    [InlineData("land.json", """<["hillTop", "hillView"],  -> >""", "hillTop is a dead end")]
    [InlineData("city.json", """[9.5, 0, <-3.4 -> -1.4>]""", "lilyHouse: it overlaps the street from farmGate to square")]
    [InlineData("city.json", """[12, <15 -> 150>, 22,""", "farmHouse: at level 12 the town can't have a prosperity of 150")]
    public void MistakesOnTheFarmAndInTheTownAreReported(string file, string change, string message, bool isRepeated = false) =>
        AssertReported(file, change, message, isRepeated);

    /// <summary>
    /// Several of these mistakes concern order. Without step 4 among its parents, a step of
    /// harbourStepsOpens no longer waits for it, so steps 3 and 6 may overlap. In expedition.json
    /// the changed parent delays a task that a quest needs at its beginning.
    /// </summary>
    [Theory]
    [InlineData("story.json", """["pieForTwo", "lisa", <10 -> 9>,""", "pieForTwo: it asks for something that isn't available at level 9")]
    [InlineData("story.json", """[<14 -> 15>, "chapter2Chest",""", "players can't complete chapter2")]
    [InlineData("story.json", """[-23.9, 1.95, <9.2 -> 9.8>]""", "the lantern of chapter2")]
    [InlineData("scenes.json", """true, "name": "sam" }, "parents": <"4 5" -> "5"> }""", "harbourStepsOpens: steps 3 and 6 may show messages at the same time")]
    [InlineData("expedition.json", """sandwich", "autoStart": false, "parents": <"10" -> "41">,""",
        "upriver: task 43 of quest 40 may not be available yet when the quest begins")]
    public void MistakesInTheStoryAreReported(string file, string change, string message) => AssertReported(file, change, message);

    /// <summary>
    /// To insert text, the case repeats the brace on both sides of the arrow and adds the new
    /// property after it. The event of 6 days is too short for 7 articles, which the message
    /// counts.
    /// </summary>
    [Theory]
    [InlineData("events.json", """2025-01-20 00:00", <"7d" -> "6d">,""", "record 4 should last as many days as townWeek has articles: 7")]
    [InlineData("expedition.json", """awardData": <{ -> { "useChain": true,>""", "riverReturns: awardData.useChain must be false")]
    [InlineData("dig.json", """<carrotJuice:5 -> appleSyrup:3>""", "meadowDig: its shop takes goods that aren't available at level 10", true)]
    [InlineData("plane.json", """2<, "prefab": "raceGull" -> > }""", "river: cell 2 has no prefab")]
    public void MistakesInEventsAreReported(string file, string change, string message, bool isRepeated = false) =>
        AssertReported(file, change, message, isRepeated);

    /// <summary>
    /// Deleting " Rus" together with its space leaves a valid list with one language. The
    /// misspelled "weat" leaves the item wheat without its text.
    /// </summary>
    [Theory]
    [InlineData("settings.json", """locales": "Eng< Rus -> >""", "locales must contain Rus")]
    [InlineData("characters.json", """0.6, <false -> true>, "cat""", "zazoza: this character has no texts for the bureau")]
    [InlineData("texts.json", """Item.<wheat" -> weat">""", "to the texts in content/texts.json")]
    public void MissingTextsAreReported(string file, string change, string message) => AssertReported(file, change, message);

    /// <summary>Makes a mistake in the content, and checks that the build reports it, and where it is. The class explains the parameters.</summary>
    static void AssertReported(string file, string change, string message, bool isRepeated = false)
    {
        var parts = Change().Match(change);
        Assert.True(parts.Success, $"{change} doesn't mark a change, such as <6 -> 9>.");
        // The surrounding text stays in both versions, which makes a short value unique in its
        // file. For example, "feed:<9 -> 2>" gives "feed:9" and "feed:2".
        string right = parts.Result("${before}${right}${after}");
        string wrong = parts.Result("${before}${wrong}${after}");
        // Splitting gives one piece more than there are occurrences.
        int count = Files[file].Split(right).Length - 1;
        // Replace changes every occurrence, so an unexpected second one would add a mistake that
        // the case doesn't intend. A case marked as repeated also fails if its text occurs only
        // once.
        Assert.True(isRepeated ? count > 1 : count == 1, $"content/{file} contains {right} {count} times. Adapt this test case to the new content.");

        // The copy is shallow, which is enough because strings can't change. Only the entry of
        // this file is replaced.
        var files = new Dictionary<string, string>(Files) { [file] = Files[file].Replace(right, wrong) };
        // Errors without a position would be in line 1.
        Assert.Contains(Check(files), error => error.Message.Contains(message) && error.Line > 1);
    }

    /// <summary>
    /// Returns the errors of the complete content, in which the caller may have replaced files.
    /// </summary>
    static IReadOnlyList<PackError> Check(Dictionary<string, string> files)
    {
        // The lookup keeps ids.json under true and all other files under false.
        var nodes = files.Select(file => PackText.Read(PackFile.From(file.Key, file.Value))).ToLookup(node => node.File == "ids.json");
        // The ids are needed to read the records, so they are read first. Single throws if
        // ids.json is missing.
        return Design.Check(PackReader.Read(nodes[false], PackIds.Read(nodes[true].Single())));
    }

    /// <summary>
    /// The compiler fills in the path of this source file if the argument is left out, so callers
    /// must not pass one. The content is thus found from any working directory, but the sources
    /// must still be where they were compiled.
    /// </summary>
    static string Folder([CallerFilePath] string here = "") => Path.Combine(Path.GetDirectoryName(here)!, "../../content");

    /// <summary>
    /// A dot doesn't match a line break, so a change must lie within one line. Either side of the
    /// arrow can be empty, but the spaces around the arrow are required.
    /// </summary>
    [GeneratedRegex("^(?<before>.*)<(?<right>.*) -> (?<wrong>.*)>(?<after>.*)$")]
    private static partial Regex Change();
}
