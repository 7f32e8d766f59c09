using System.Runtime.CompilerServices;
using Corvane.Bake.Records.Rules;

namespace Corvane.Bake.Tests;

/// <summary>Changes one value of the game's content at a time, and checks that the content build reports the rule that it breaks.</summary>
public class RuleTests
{
    static readonly Dictionary<string, string> Files = Directory.GetFiles(Folder(), "*.json").ToDictionary(path => Path.GetFileName(path), File.ReadAllText);

    [Theory]
    [InlineData("items.json", """["scarf", "Goods", 10.6, 6.5, 38, 106]""", """["scarf", "Goods", 10.6, 6.5, 38, 120]""", "scarf: players could make a profit: they get it or its ingredients (the cheapest is yarn)")]
    [InlineData("items.json", """["potatoCrisps", "Goods", 5.5, 4.5, 20, 55]""", """["potatoCrisps", "Goods", 5.5, 4.5, 200, 55]""", "potatoCrisps has the most for its value: 200 for 55 coins")]
    [InlineData("recipes.json", """[2, 4, "6m", "corn:3 egg", "cornMuffin"]""", """[2, 2, "6m", "corn:3 egg", "cornMuffin"]""", "bakery: recipe 2 is available before its ingredients")]
    [InlineData("recipes.json", """[2, 1, "5m", "", "corn:2", """, """[2, 1, "5h", "", "corn:2", """, "field: crops of higher levels")]
    [InlineData("recipes.json", "m\", \"\", \"", "m\", \"money:1\", \"", "field: one crop of level 1 must be free")]
    [InlineData("settings.json", "\"money:300 cash:30", "\"money:50 cash:30", "new players can't pay for the bakery")]
    [InlineData("settings.json", "feed:9", "feed:2", "new players have no feed for their cows")]
    [InlineData("recipes.json", "\"wheat:2\", \"wheatField\"", "\"wheat:2\", null", "field: recipe 1 has no progressView")]
    [InlineData("settings.json", """[125, "money:40 plank:2"]""", """[125, "money:40 plank:60"]""", "the materials for enlargement 1 ")]
    [InlineData("buildings.json", """[22, 175, "5h", "money:3600", "exp:340"]""", """[22, 1750, "5h", "money:3600", "exp:340"]""", "bakery: at level 22 the town can't have 1750 people")]
    [InlineData("buildings.json", """3, "sizeY": 3, "height": 1.2,""", """3, "sizeY": 150, "height": 1.2,""", "HomeScene: at level 25 the buildings")]
    [InlineData("farm.json", """true, "0 2 4"]""", """true, "0 2"]""", "HomeScene: a neighbour of area 4")]
    [InlineData("farm.json", """[6, "0 1 2 3 4 5 6 7"]""", """[6, "0 1 2 3 4 5 6"]""", "HomeScene: the roads of a new farm")]
    [InlineData("land.json", "..........rrrr", "...........rrr", "blockMap must contain the roads of a new farm")]
    [InlineData("land.json", """["hillTop", "hillView"], """, "", "hillTop is a dead end")]
    [InlineData("city.json", "[9.5, 0, -3.4]", "[9.5, 0, -1.4]", "lilyHouse: it overlaps the street from farmGate to square")]
    [InlineData("city.json", "[12, 15, 22,", "[12, 150, 22,", "farmHouse: at level 12 the town can't have a prosperity of 150")]
    [InlineData("orderboard.json", "\"wheat milk bread corn\"", "\"wheat milk bread egg\"", "simple orders ask for egg too early")]
    [InlineData("trade.json", "[1, 8, 6, 9, 33, ", "[1, 5, 6, 9, 33, ", "bundle 1 contains goods that aren't available at level 5")]
    [InlineData("story.json", """["pieForTwo", "lisa", 10,""", """["pieForTwo", "lisa", 9,""", "pieForTwo: it asks for something that isn't available at level 9")]
    [InlineData("story.json", """[14, "chapter2Chest",""", """[15, "chapter2Chest",""", "players can't complete chapter2")]
    [InlineData("story.json", "[-23.9, 1.95, 9.2]", "[-23.9, 1.95, 9.8]", "the lantern of chapter2")]
    [InlineData("expedition.json", """sandwich", "autoStart": false, "parents": "10",""", """sandwich", "autoStart": false, "parents": "41",""", "upriver: task 43 of quest 40 may not be available yet when the quest begins")]
    [InlineData("expedition.json", "awardData\": {", "awardData\": { \"useChain\": true,", "riverReturns: awardData.useChain must be false")]
    [InlineData("events.json", """2025-01-20 00:00", "7d",""", """2025-01-20 00:00", "6d",""", "record 4 should last as many days as townWeek has articles: 7")]
    [InlineData("dig.json", "carrotJuice:5", "appleSyrup:3", "meadowDig: its shop takes goods that aren't available at level 10")]
    [InlineData("plane.json", """2, "prefab": "raceGull" }""", """2 }""", "river: cell 2 has no prefab")]
    [InlineData("scenes.json", """true, "name": "sam" }, "parents": "4 5" }""", """true, "name": "sam" }, "parents": "5" }""", "harbourStepsOpens: steps 3 and 6 may show messages at the same time")]
    [InlineData("trade.json", "HydroplaneIsland.saltIsland", "HydroplaneIsland.saltIland", "saltIsland: there is no name: add [\"HydroplaneIsland.saltIsland\", ")]
    [InlineData("settings.json", "\"locales\": \"Eng Rus", "\"locales\": \"Eng", "locales must contain Rus")]
    [InlineData("characters.json", "0.6, false, \"cat\"", "0.6, true, \"cat\"", "zazoza: this character has no texts for the bureau")]
    [InlineData("texts.json", "Item.wheat\"", "Item.weat\"", "to the texts in content/texts.json")]
    [InlineData("settings.json", """[40, "money:90""", """[20, "money:90""", "each level must need more experience")]
    [InlineData("settings.json", """[125, "money:40""", """[95, "money:40""", "each enlargement of the barn must add space")]
    [InlineData("settings.json", """, ["cash:15"]""", "", "some slots of factories have no price")]
    [InlineData("settings.json", """["30m", 6], ["1h", 10]""", """["30m", 16], ["1h", 10]""", "must rise with the skipped time")]
    [InlineData("items.json", """["wheat", "Crop", 0.3""", """["wheat", "Crop", 0.01""", "wheat: cashCost is too low")]
    [InlineData("recipes.json", "\"carrot:2\", \"carrotField\"", "\"beet:2\", \"carrotField\"", "carrot: players can't obtain it repeatedly")]
    [InlineData("recipes.json", "[2, 4, \"6m\", \"corn:3 egg\"", "[2, 4, \"0s\", \"corn:3 egg\"", "bakery: recipe 2 has no duration")]
    [InlineData("farm.json", """["cowshed", 6, 1]""", """["cowshed", 5, 5]""", "there is no room for cowshed at 5, 5")]
    [InlineData("farm.json", """["1m", { "level": 4, "population": 11 }, "money:310 plank:2"],""", "", "areas have a price, but players can buy")]
    [InlineData("tutorial.json", "\"bakeryCameraFocus\": [3.5, 2.5]", "\"bakeryCameraFocus\": [3.5, 6.5]", "there is no room for the bakery")]
    [InlineData("orderboard.json", "[\"bread milk\"", "[\"bread:2 milk\"", "new players don't have enough bread for the first order")]
    [InlineData("orderboard.json", "\"levelRange\": [5, 9]", "\"levelRange\": [3, 9]", "deleteMeGenerator begins before")]
    [InlineData("trade.json", "[1, 8, 6, 9, 33, ", "[1, 8, 9, 9, 33, ", "bundle 1 has no discount")]
    [InlineData("trade.json", """, ["money:16000"]""", "", "some ships have no price")]
    [InlineData("trade.json", """, [210, "money:9000"]""", "", "some planes have no price")]
    [InlineData("trade.json", """["wheat:6"]""", """["salt:6"]""", "one of the first ships asks for goods too early")]
    [InlineData("trade.json", "\"minLevel\": 6, \"showDuration\": \"20m\"", "\"minLevel\": 6, \"showDuration\": \"20d\"", "each cooldown must be longer than showDuration")]
    [InlineData("shop.json", "\"corvane.cash.2\"", "\"corvane.cash.3\"", "another package also has the productId 'corvane.cash.3'")]
    public void WrongValueInTheContentIsReported(string file, string right, string wrong, string message)
    {
        Assert.True(Files[file].Contains(right), $"content/{file} no longer contains {right}. Adapt this test case to the new content.");
        var breaches = Check(Files.Select(entry => (entry.Key, entry.Key == file ? entry.Value.Replace(right, wrong) : entry.Value)));
        Assert.Contains(breaches, breach => breach.Message.Contains(message) && breach.Line > 1);
    }

    [Fact]
    public void ContentOfTheGameBreaksNoRule() => Assert.Empty(Check(Files.Select(entry => (entry.Key, entry.Value))));

    static IReadOnlyList<PackError> Check(IEnumerable<(string Name, string Text)> files)
    {
        var nodes = files.Select(file => PackText.Read(PackFile.From(file.Name, file.Text))).ToLookup(node => node.File == "ids.json");
        return Design.Check(PackReader.Read(nodes[false], PackIds.Read(nodes[true].Single())));
    }

    static string Folder([CallerFilePath] string here = "") => Path.Combine(Path.GetDirectoryName(here)!, "../../content");
}
