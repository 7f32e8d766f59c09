/*
 * Checks how JSON files become DataAsset objects: which class is created, how its fields are
 * filled, and what the error says if a file doesn't fit. Each test mounts a single file called
 * "lunch" and loads it as a SnackList, the nested class whose fields the JSON names.
 */
using Engine.Testing;

namespace Engine.Tests;

public sealed class DataAssetTests : IDisposable
{
    readonly TestApp _app = TestApp.Start(new() { Draws = false, TemplateAssemblies = [typeof(DataAssetTests).Assembly] });
    readonly MemorySource _source = new();

    /// <summary>
    /// Fields that a file leaves out keep the values given here, so a list without a price costs 2.
    /// </summary>
    public sealed class SnackList : DataAsset
    {
        public string[] snacks = [];
        public float price = 2;
        public Color wrapping;
        public Drink[] drinks = [];
    }

    /// <summary>
    /// An abstract class can't be created, so each drink in a file has to name a concrete one.
    /// </summary>
    public abstract class Drink : DataAsset;

    public sealed class Tea : Drink
    {
        public int sugar;
    }

    public sealed class Water : Drink;

    public void Dispose() => _app.Dispose();

    [Fact]
    public void DataFileCreatesAnInstanceOfItsClass()
    {
        _source.Add("lunch.data.json", """{ "class": "SnackList", "data": { "snacks": ["apple", "plum"], "wrapping": { "R": 1, "G": 0.5, "B": 0 } } }""");
        App.Assets.Mount(_source);
        var list = _app.Await(App.Assets.LoadAsync<SnackList>("lunch"));
        Assert.Equal(("lunch", 2, 2), (list.Name, list.snacks.Length, list.price));
        // A colour without an alpha value is opaque.
        Assert.Equal(new Color(1, .5f, 0), list.wrapping);
    }

    [Fact]
    public void NestedObjectsGetTheClassThatTheFileNames()
    {
        // A nested object has its fields right beside "class", while the outermost one keeps them
        // in "data".
        _source.Add("lunch.data.json", """{ "class": "SnackList", "data": { "drinks": [{ "class": "Water" }, { "class": "Tea", "sugar": 2 }] } }""");
        App.Assets.Mount(_source);
        Assert.Equal(2, Assert.IsType<Tea>(_app.Await(App.Assets.LoadAsync<SnackList>("lunch")).drinks[1]).sugar);
    }

    /// <summary>
    /// The first file sets a field that SnackList doesn't have, and the second names a class that
    /// doesn't exist.
    /// </summary>
    [Theory]
    [InlineData("""{ "class": "SnackList", "data": { "cost": 1 } }""", "cost")]
    [InlineData("""{ "class": "Menu", "data": {} }""", "'Menu'")]
    public void ErrorInADataFileNamesTheMistake(string file, string reason)
    {
        _source.Add("lunch.data.json", file);
        App.Assets.Mount(_source);
        var failure = Assert.Throws<AssetException>(() => _app.Await(App.Assets.LoadAsync<SnackList>("lunch")));
        Assert.Contains(reason, failure.Message);
        _app.Frames();
    }
}
