/*
 * Checks how App.Assets finds, shares, loads and builds the assets of mounted packs, and what its
 * errors say. Each test adds files to a MemorySource, mounts it, and lets the TestApp run until
 * the requested task has ended. The test framework creates a new instance of the class for each
 * test, so packs and loaded assets don't leak from one test into the next. The components at the
 * end are templates that the tests request by name, which is why the app is given this assembly.
 */
using Engine.Formats;
using Engine.Testing;

namespace Engine.Tests;

public sealed class AssetStoreTests : IDisposable
{
    readonly TestApp _app = TestApp.Start(new() { Draws = false, TemplateAssemblies = [typeof(AssetStoreTests).Assembly] });
    readonly MemorySource _source = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void RequestsForOneFileShareItsLoad()
    {
        _source.Add("beep.qoa", stream => SoundFile.Write(stream, new(new short[100], 1, 8000)));
        using var pack = App.Assets.Mount(_source);
        // Find only returns what is loaded already, so it gives null here although the mounted
        // pack has the file.
        Assert.Null(App.Assets.Find<SoundClip>("beep"));

        // ToList starts all five loads before the first one is awaited. If they ran one after
        // another, the later ones could just find the finished clip, and sharing a running load
        // wouldn't be tested.
        var loads = Enumerable.Range(0, 5).Select(_ => App.Assets.LoadAsync<SoundClip>("beep")).ToList();
        var clips = loads.ConvertAll(load => _app.Await(load));
        Assert.Single(clips.Distinct());
        Assert.Equal(1, _source.Opened);
        Assert.Same(clips[0], App.Assets.Get<SoundClip>("beep"));

        // The pack owns what was loaded from it: disposing it destroys the clip and removes its
        // name from the store.
        pack.Dispose();
        Assert.True(clips[0].IsDestroyed);
        Assert.False(App.Assets.Has("beep"));
    }

    [Fact]
    public void FileOfTheLastMountedPackIsUsed()
    {
        // The length of the clip tells which pack it came from: 8000 samples at 8000 per second
        // last 1 second, and the 16000 samples of the later pack last 2.
        _source.Add("beep.qoa", stream => SoundFile.Write(stream, new(new short[8000], 1, 8000)));
        App.Assets.Mount(_source);
        var later = new MemorySource();
        later.Add("beep.qoa", stream => SoundFile.Write(stream, new(new short[16000], 1, 8000)));
        var pack = App.Assets.Mount(later);
        Assert.Equal(2, _app.Await(App.Assets.LoadAsync<SoundClip>("beep")).Seconds);
        // Without the later pack, the same name must lead to the file of the earlier one again,
        // not to the clip that was loaded before.
        pack.Dispose();
        Assert.Equal(1, _app.Await(App.Assets.LoadAsync<SoundClip>("beep")).Seconds);
    }

    [Theory]
    [InlineData("none", "no mounted pack has it")]
    [InlineData("broken", "broken.model")]
    [InlineData("picture", "picture.png")]
    [InlineData("odd", "colour")]
    [InlineData("lost", "no builder is called 'Nothing'")]
    public void FailedLoadNamesTheFileOrTheReason(string name, string reason)
    {
        // Both files exist but don't hold what their extension promises, so the error must name
        // the file. In the next two the JSON is valid, but HutLook has no "colour" and no template
        // has the name "Nothing".
        _source.Add("broken.model", "no model");
        _source.Add("picture.png", "no picture");
        _source.Add("odd.template.json", """{ "template": "Tests/Hut", "data": { "colour": "red" } }""");
        _source.Add("lost.template.json", """{ "template": "Nothing" }""");
        App.Assets.Mount(_source);
        var failure = Assert.Throws<AssetException>(() => _app.Await(name switch
        {
            "picture" => App.Assets.LoadAsync<Sprite>(name),
            "none" => App.Assets.LoadAsync<Mesh>(name),
            _ => App.Assets.BuildAsync(name),
        }));
        Assert.Contains(reason, failure.Message);
        // A failed load mustn't stop the app: the test also fails if these frames throw.
        _app.Frames();
    }

    /// <summary>The names of an atlas's sprites are read when its pack is mounted. The game then tells the player that its files are damaged.</summary>
    [Fact]
    public void DamagedAtlasIsNamedWhenItsPackIsMounted()
    {
        _source.Add("signs.atlas", "ATL1");
        // Mount itself has to throw, as no sprite is requested here.
        var failure = Assert.Throws<AssetException>(() => App.Assets.Mount(_source));
        Assert.StartsWith("signs.atlas", failure.Message);
    }

    /// <summary>A damaged font for one writing system mustn't prevent the game from starting in languages that don't need it.</summary>
    [Fact]
    public void FontWithABrokenFallbackIsLoadedWithoutIt()
    {
        // The first line names the font itself and the others its fallbacks, in order. That is why
        // "Own" isn't among the expected fallbacks below.
        _source.Add("Sign.font", "Own\nBroken\nOther");
        foreach (var (name, file) in new[] { ("Own", "Nunito_900Black"), ("Other", "Jua_400Regular") })
            _source.Add(name + ".ttf", stream => stream.Write(File.ReadAllBytes(Path.Combine(ContentFolder.Find("content"), file + ".ttf"))));
        _source.Add("Broken.ttf", "no font");
        App.Assets.Mount(_source);
        Assert.Equal(["Other"], _app.Await(App.Assets.LoadAsync<FontFace>("Sign")).Fallbacks.Select(face => face.Name));
    }

    [Fact]
    public void TemplateFileIsBuiltWithItsData()
    {
        _source.Add("mill.template.json", """{ "template": "Tests/Hut", "data": { "height": 3, "wings": ["a", "b"] } }""");
        App.Assets.Mount(_source);
        var built = _app.Await(App.Assets.BuildAsync("mill")).Get<Hut>()!;
        // The height of 3 replaces the default of 1 in HutLook, and the two wings arrive as an
        // array. A built object belongs to no scene at first.
        Assert.Equal((3, 2), (built.Look!.Height, built.Look.Wings.Length));
        Assert.Null(built.Object.Scene);

        var scene = _app.Await(App.Scenes.LoadAsync("Tests/Plain"));
        Assert.NotNull(scene.Get<PlainHut>());
    }

    [Fact]
    public void ModelFileIsBuiltWithAllItsParts()
    {
        var triangle = new MeshData([default, Vector3.UnitY, Vector3.UnitX], [default, default, default], [default, default, default], [0, 1, 2]);
        _source.Add("horse.model", stream => ModelFile.Write(stream, new(
            [new("body", -1, new(0, 1, 0), triangle, null), new("head", 0, new(0, 1, 1), triangle, null)],
            [new("nod", 1, true, [], [])])));
        App.Assets.Mount(_source);
        var horse = _app.Await(App.Assets.BuildAsync("horse"));
        // The head is placed relative to its parent, the part with index 0: (0, 1, 0) + (0, 1, 1)
        // = (0, 2, 1).
        Assert.Equal(new(0, 2, 1), horse.Find("body/head")!.WorldPosition);
        // A movement is requested as its own asset, by the model's name, a slash and the
        // movement's name.
        Assert.Equal(1, _app.Await(App.Assets.LoadAsync<ModelClip>("horse/nod")).Seconds);
    }

    [Fact]
    public void LoadingASceneReportsItsProgress()
    {
        foreach (string name in (string[])["a.qoa", "b.qoa", "c.qoa"])
            _source.Add(name, stream => SoundFile.Write(stream, new(new short[100], 1, 8000)));
        App.Assets.Mount(_source);
        var told = new Told();
        // Three finished files only make up 3/4. The value 1 is reported last, when the scene is
        // complete.
        _app.Await(App.Scenes.LoadAsync("Tests/Band", told));
        // Only the last two reported values are the same in every run. The earlier ones depend on how fast each file is loaded.
        Assert.Equal([3 / 4f, 1], told.Values[^2..]);
    }

    /// <summary>
    /// Stores each value during the call itself. The Progress class of .NET would pass values on
    /// later, so some could be missing when the test compares them.
    /// </summary>
    sealed class Told : IProgress<float>
    {
        public List<float> Values { get; } = [];

        public void Report(float value) => Values.Add(value);
    }

    sealed class Band : Component
    {
        /// <summary>
        /// Requests all three sounds at once and is finished when the last one is loaded.
        /// </summary>
        [Template("Tests/Band")]
        static async Task<Band> Build()
        {
            await Task.WhenAll(App.Assets.LoadAsync<SoundClip>("a"), App.Assets.LoadAsync<SoundClip>("b"), App.Assets.LoadAsync<SoundClip>("c"));
            return new();
        }
    }

    sealed record HutLook(string[] Wings, float Height = 1);

    sealed class Hut(HutLook look) : Component
    {
        public HutLook Look => look;

        /// <summary>
        /// Waiting for a frame makes sure that the build isn't finished at once, so the store has
        /// to await it before it hands out the object.
        /// </summary>
        [Template("Tests/Hut")]
        static async Task<Hut> Build(HutLook look)
        {
            await Wait.NextFrame;
            return new(look);
        }
    }

    /// <summary>
    /// Here the attribute is on the class, which has no build method of its own.
    /// </summary>
    [Template("Tests/Plain")]
    sealed class PlainHut : Component;
}
