/*
 * Builds a gallery page that shows the same few player entities in several kinds of view. Create
 * starts the sample game, constructs the page and fills its herd scene with animals; Fill adds the
 * sections. All finds the entities named in Things, and most sections pass a small view factory
 * such as Picture or Alive to Cards, which wraps each result in a captioned card. The herd scene
 * belongs to the page: SeenByACamera puts its camera there, and OnDestroy unloads it.
 */
namespace Corvane.Gallery;

/// <summary>Shows objects of the world on a screen: live, and as pictures that are rendered once.</summary>
public sealed class WorldViewsPage : GamePage
{
    /// <summary>
    /// Each name must equal the guid of an entity's view. The order here is the order of the cards,
    /// and a name without a match simply gets no card.
    /// </summary>
    static readonly string[] Things = ["cowshed", "appleTree", "field", "bakery", "chickenCoop", "oldWell"];

    /// <summary>A separate scene with some animals, which only the camera of this page shows.</summary>
    readonly Scene _herd = App.Scenes.Create("Herd");

    [Template("Gallery/Views/Things of the world")]
    public static async Task<WorldViewsPage> Create()
    {
        await SampleGame.StartAsync();
        var page = new WorldViewsPage();
        // Places three cows and two hens on a diagonal from (-2, 0, -2) to (2, 0, 2), so the
        // middle animal, i = 2, stands at the origin.
        for (int i = 0; i < 5; i++)
        {
            var animal = await App.Assets.BuildAsync(i % 2 == 0 ? "cow" : "hen");
            (animal.Position, animal.Angles) = (new Vector3(1, 0, 1) * (i - 2), new(0, 40 * i, 0));
            page._herd.Add(animal);
        }
        return page;
    }

    protected override void Fill()
    {
        Add("Pictures of objects that the game has rendered, and their icons below",
            Cards(data => Picture(data.view)),
            Cards(data => Icons.Image(data.icon.guid, 190)));
        Add("The objects themselves", Cards(data => Alive(data.view)));
        Add("Tall, wide and tiny objects, as a picture and live", Line([.. new[] { "songClock", "moonBridge", "avani", "hen" }
            .Select(name => Card(Picture(new() { guid = name }), Alive(new() { guid = name })))]));
        Add("Scaled by the size of their ground", Line([.. All().Select(data => Named(data.caption.ToString(), Card(OnItsGround(data))))]));
        Add("In a list, cut off at its edge", InAList());
        Add("The view of a camera", SeenByACamera());
    }

    /// <summary>
    /// OnDestroy can't await, so the unloading is started and left to finish by itself.
    /// </summary>
    protected override void OnDestroy() => _herd.UnloadAsync().Forget();

    /// <summary>
    /// FirstOrDefault gives null for an unknown name, and OfType drops it. The sequence is lazy, so
    /// each enumeration searches the game data again.
    /// </summary>
    static IEnumerable<PlayerEntityData> All() =>
        Things.Select(name => GameData.All<PlayerEntityData>().FirstOrDefault(data => data.view.guid == name)).OfType<PlayerEntityData>();

    static UIComponent Cards(Func<PlayerEntityData, UIComponent> view) => Line([.. All().Select(data => Named(data.caption.ToString(), Card(view(data))))]);

    static UIComponent Card(params ReadOnlySpan<UIComponent> views)
    {
        var card = new Panel { With = [new ShapeImage { Shape = new BlockShape(Tone.Milk, 26, 7) }, new Row { Gap = 10, Padding = new(16, 12, 16, 19) }] };
        foreach (var view in views)
            card.Object.AddChild(view);
        return card;
    }

    static EntityImage Picture(AssetReferenceGameObject thing)
    {
        var image = new EntityImage { scaleHeight = true, Rect = { Size = new(190) } };
        image.Set(thing);
        return image;
    }

    static UIPrefabView Alive(AssetReferenceGameObject thing)
    {
        var view = new UIPrefabView { Rect = { Size = new(190) } };
        view.Set(thing);
        return view;
    }

    static UIEntityView OnItsGround(PlayerEntityData data)
    {
        var view = new UIEntityView { MaxScale = 60, Rect = { Size = new(190) } };
        view.Set(data);
        return view;
    }

    InlineRenderedImage SeenByACamera()
    {
        // The position is (10, 8.2, -10). The camera looks along its negative but sits half a unit
        // higher, so it aims at (0, 0.5, 0), just above the middle animal. Seen from there, the
        // diagonal of animals runs straight across the view.
        var position = new Vector3(1, .82f, -1) * 10;
        var camera = new Camera
        {
            Orthographic = true,
            OnlyScene = _herd,
            Background = Color.Hex(0x97D463),
            Object = { Position = position + Vector3.UnitY / 2, Rotation = Rotation.Look(-position) }
        };
        return new() { camera = _herd.Add(camera), uiCameraOrthographicSize = 4, Rect = { Size = new(900, 240) } };
    }

    static ScrollView InAList()
    {
        // With all six things found, the row has twelve views of 190 and eleven gaps of 16,
        // together 2456, far more than the 900 of the list. Listing the things twice makes sure
        // that something is cut off.
        var row = new Panel { With = [new Row { Gap = 16, FitsWidth = true }], Rect = { Anchor = Anchor.Left } };
        foreach (var data in All().Concat(All()))
            row.Object.AddChild(Alive(data.view));
        return new() { Horizontal = true, Content = row.Rect, With = [new TouchArea()], Rect = { Size = new(900, 200) } };
    }

    static UIComponent Named(string name, UIComponent view) =>
        new Panel { With = [new Column { Gap = 6, Align = new(.5f) }], Children = [view, Lettering.Plain(name, 22, Palette.Mocha)] };
}
