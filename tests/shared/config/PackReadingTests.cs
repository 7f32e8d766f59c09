/*
 * Checks the path of content from JSON text to linked records: PackText parses a file into nodes,
 * PackReader turns the nodes of all files into a PackSet, and PackIds gives each record its
 * lasting id. GamePack stores the same nodes and ids in binary form and must load equal records.
 * Mistakes arrive as one PackException with a list of errors, each with file and line. Most tests
 * go through Read and Find, with Sample as the common input.
 */
using System.Text;

namespace Corvane.Tests;

public class PackReadingTests
{
    /// <summary>
    /// Starts with empty ids for each call, so no test depends on numbers that another one has
    /// assigned.
    /// </summary>
    static PackSet Read(string text) => PackReader.Read([PackText.Read(PackFile.From("test.json", text))], new PackIds());

    /// <summary>
    /// Names are unique per class and not in the whole set: Sample has a building and a recipe list
    /// that are both called "bakery". Single also fails the test if a record is missing or was read
    /// twice.
    /// </summary>
    static T Find<T>(PackSet set, string name) where T : GameItemBase => set.Items.OfType<T>().Single(item => item.name == name);

    /// <summary>Content that uses the main features of the format, including references to later records.</summary>
    const string Sample = """
        {
          // Comments and trailing commas are fine.
          "ProductionBuilding": {
            "bakery": {
              "sizeX": 3, "recipes": "bakery", "unlockCharacter": "lisa",
              "perInstanceData": { "columns": "requiredLevel buildDuration shopCost", "rows": [
                [2, "1h30m", "money:50 wheat:3"],
                [5, null, "cash:2"],
              ] },
            },
          },
          "FactoryRecipes": {
            "bakery": {
              "bufferStorage": 4,
              "elements": [{ "fileId": 7, "level": 2, "duration": "5m", "cost": "wheat:3", "rewards": "bread" }],
            },
          },
          "Item": { "columns": "key category cashCost", "rows": [["wheat", "Crop", 0.15], ["bread", "Goods", 2]] },
          "Character": { "lisa": { "moveType": "Pedestrian" } },
          "Grass": { "maxCount": { "starting": 4, "interpolate": true, "items": { "1": 4, "10": 8 } }, "spawnDelay": ["4m", "9m"] },
          "Locale": { "Eng": { "isoCode": "Eng" } },
          "Text": { "Item.bread": { "Eng": "Bread" }, "Character.lisa.bureauMessages.0": { "Eng": "Hello" } },
        }
        """;

    [Fact]
    public void RecordsAreReadAndLinkedToLaterOnes()
    {
        var set = Read(Sample);

        // The building comes first in the text but refers to recipes, a character and items that
        // follow it, so links can't be resolved while records are being read in order.
        var bakery = Find<ProductionBuildingData>(set, "bakery");
        var wheat = Find<ItemData>(set, "wheat");
        var bread = Find<ItemData>(set, "bread");
        Assert.Same(Find<FactoryRecipesData>(set, "bakery"), bakery.recipesVariant.item);
        Assert.Same(Find<CharacterData>(set, "lisa"), bakery.unlockCharacter);
        // A cost is written as name and amount pairs separated by spaces, and the stacks keep that
        // order.
        Assert.Equal([ItemStack.Money(50), ItemStack.Item(wheat, 3)], bakery.perInstanceData[0].shopCost);
        Assert.Equal(Duration.Minutes(90), bakery.perInstanceData[0].buildDuration);
        // A null in a table row leaves the field at its default, here a duration of zero.
        Assert.Equal(Duration.Zero, bakery.perInstanceData[1].buildDuration);

        var recipe = Assert.Single(bakery.recipesVariant.item!.elements);
        Assert.Equal((FileId)7, recipe.fileId);
        // A stack without an amount means one piece.
        Assert.Equal([ItemStack.Item(bread, 1)], recipe.rewards);
        // The rows are written as an object with levels as keys, so the second entry is level 10
        // with the value 8. Grass has no record name in the text and is found under the name of
        // its class.
        Assert.Equal(8, Find<GrassData>(set, "Grass").maxCount.items[1].value);
    }

    [Fact]
    public void MissingIconsAndTextsAreDerivedFromRecordNames()
    {
        var set = Read(Sample);

        var bread = Find<ItemData>(set, "bread");
        // Sample sets neither icon nor caption for bread. The icon falls back to the record's
        // name, and the caption to the text key made of class and name.
        Assert.Equal("bread", bread.icon.guid);
        Assert.Equal("Item.bread", bread.caption.key);
        // There is no text for a description, so the key stays null instead of pointing to a text
        // that doesn't exist.
        Assert.Null(bread.description.key);
        // The number at the end of the key is the index in the list. The text alone creates the
        // entry, as lisa's record doesn't mention any messages.
        Assert.Equal("Character.lisa.bureauMessages.0", Assert.Single(Find<CharacterData>(set, "lisa").bureauMessages).key);
    }

    [Fact]
    public void AVariantChangesSomeFieldsAndKeepsTheId()
    {
        var set = Read("""
            { "Item": { "wheat": { "cashCost": 1, "moneyCount": 3, "variants": { "bigHarvest/2": { "moneyCount": 5 } } } } }
            """);

        var wheat = Find<ItemData>(set, "wheat");
        var variant = Assert.IsType<ItemData>(Assert.Single(wheat.variant!.variants!));
        // The variant takes over cashCost 1 from its base record and replaces moneyCount 3 by 5.
        // The shared id lets references to wheat fit both.
        Assert.Equal((1f, 5, wheat.itemId), (variant.cashCost, variant.moneyCount, variant.itemId));
        // The part after the slash in "bigHarvest/2" is stored in the low 16 bits of the id, which
        // the mask cuts out.
        Assert.Equal(2, (int)(variant.variant!.abtestId & 0xFFFF));
    }

    /// <summary>
    /// Lines count from 1, and each \n in the text starts a new one. For duplicates, the second
    /// occurrence is reported. The last case isn't even valid JSON, but must surface as the same
    /// exception with a line.
    /// </summary>
    [Theory]
    [InlineData("{ \"Item\": {\n \"a\": { \"cashCst\": 1 } } }", 2, "Item has no field 'cashCst'")]
    [InlineData("{ \"Item\": {\n\n \"a\": { \"cashCost\": \"much\" } } }", 3, "cashCost: expected a number")]
    [InlineData("{ \"Decor\": { \"a\": {\n \"unlockCharacter\": \"nobody\" } } }", 2, "unlockCharacter: there is no Character 'nobody'")]
    [InlineData("{ \"FixedChest\": { \"a\": {\n \"rewards\": \"gold:5\" } } }", 2, "rewards: there is no stack of 'gold'")]
    [InlineData("{ \"Item\": { \"a\": { \"category\": \"Corp\" } } }", 1, "category: 'Corp' is not a Category. Possible values: Misc, Crop, Goods, Materials, RecycleMaterials")]
    [InlineData("{ \"Item\": { \"a\": {},\n \"a\": {} } }", 2, "the object contains 'a' twice")]
    [InlineData("{ \"Itme\":\n {} }", 2, "there is no class 'Itme'")]
    [InlineData("{ \"GlobalDatabase\": { \"variants\": {\n \"bigHarvest/1\": {} } } }", 2, "GlobalDatabase can't have variants: experiments depend on it")]
    [InlineData("{ \"FarmRecipes\": { \"a\": { \"elements\": [\n{ \"fileId\": 1 },\n{ \"fileId\": 1 }] } } }", 3, "two components of the record have the fileId 1")]
    [InlineData("{ \"FarmRecipes\": { \"a\": { \"speedupDuration\": \"soon\" } } }", 1, "speedupDuration: 'soon' is not a duration, such as 90m or 1d12h")]
    [InlineData("{ \"Traffic\":\n {} }", 2, "Traffic needs a 'bus'")]
    [InlineData("{ \"Locale\": { \"Rus\": { \"isoCode\": \"Rus\" } }, \"Text\": {\n \"Item.a\": { \"Eng\": \"A\" } } }", 2, "'Item.a' has no text in Rus")]
    [InlineData("{ \"Item\": { \"a\" \"b\" } }", 1, "'\"' is invalid after a property name. Expected a ':'.")]
    public void MistakesInContentAreReportedWithTheirLine(string text, int line, string message)
    {
        // Single also makes sure that one mistake doesn't cause further errors.
        var error = Assert.Single(Assert.Throws<PackException>(() => Read(text)).Errors);
        Assert.Equal(new PackError("test.json", line, message), error);
    }

    [Fact]
    public void FileInAnotherEncodingIsReportedWithItsLine()
    {
        // In Latin-1, é is one byte that isn't valid UTF-8 at this place. PackText must already
        // refuse it, before any record is read.
        byte[] text = Encoding.Latin1.GetBytes("{ \"Text\": {\n \"Item.a\": { \"Eng\": \"Café\" } } }");
        var error = Assert.Single(Assert.Throws<PackException>(() => PackText.Read(new("test.json", text))).Errors);
        Assert.Equal(("test.json", 2), (error.File, error.Line));
    }

    [Fact]
    public void AllItemsThatAreDefinedTwiceAreReported()
    {
        // The definitions in the first file stand, and both in the second are duplicates. Reading
        // must go on after the first error for the count to reach 2.
        PackNode[] files = [.. new[] { "a.json", "b.json" }.Select(name => PackText.Read(PackFile.From(name, """{ "Item": { "wheat": {}, "bread": {} } }""")))];
        Assert.Equal(2, Assert.Throws<PackException>(() => PackReader.Read(files, new PackIds())).Errors.Count);
    }

    [Fact]
    public void RenamedRecordKeepsItsId()
    {
        var ids = new PackIds();
        // Looking up an unknown name assigns an id to it, which Write then saves.
        var wheat = ids["Item.wheat"];
        // Imitates a developer who renames the record in the saved file and leaves its number
        // alone.
        string saved = ids.Write().Replace("Item.wheat", "Item.goldenWheat");

        var renamed = PackIds.Read(PackText.Read(PackFile.From("ids.json", saved)));

        Assert.Equal(wheat, renamed["Item.goldenWheat"]);
        // This must come before the lookup of the old name, which is unknown by now and gets a new
        // id.
        Assert.False(renamed.HasNew);
        // A new record can have the old name, but not the old id, which belongs to the renamed record.
        Assert.NotEqual(wheat, renamed["Item.wheat"]);
    }

    [Fact]
    public void BuiltPackContainsTheSameRecordsAsTheFiles()
    {
        var ids = new PackIds();
        PackNode[] files = [PackText.Read(PackFile.From("test.json", Sample))];
        // Both ways use the same ids object; with separate ones, the numbers could differ for
        // reasons that have nothing to do with the pack.
        var direct = PackReader.Read(files, ids);

        var pack = GamePack.Open(new MemoryStream(GamePack.Write(files, ids)));

        var loaded = pack.Load();
        // Compares order, names, ids and classes, but not the fields of the records.
        Assert.Equal(
            direct.Items.Select(item => (item.name, item.itemId, item.GetType())),
            loaded.Items.Select(item => (item.name, item.itemId, item.GetType())));
        // The caption isn't in the text of the record, so this shows that derived keys are also
        // there after loading from a pack.
        Assert.Equal("Item.bread", Find<ItemData>(loaded, "bread").caption.key);
    }
}
