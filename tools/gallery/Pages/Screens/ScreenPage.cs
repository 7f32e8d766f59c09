namespace Corvane.Gallery;

/// <summary>The drawing of a screen to come: sample data over a piece of the world. Places are given in units from the top left of 1920 by 1080, unless an anchor is named.</summary>
public abstract class ScreenPage : Component, IUpdate
{
    readonly Picture _backdrop = new() { Color = Color.Clear, Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    readonly List<(UIComponent Sign, Vector3 Place, float Up)> _signs = [];
    int _frame;

    protected ScreenPage()
    {
        Canvas.Object.AddChild(Screen);
        Object.AddChild(World);
        Object.AddChild(Canvas);
    }

    protected Canvas Canvas { get; } = KitCanvas.Create();

    /// <summary>All of the UI.</summary>
    protected Panel Screen { get; } = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    /// <summary>All of the land, with the camera that looks at it.</summary>
    protected SceneObject World { get; } = new("World");

    protected Camera Camera => field ??= World.GetBelow<Camera>(inactive: true)!;

    /// <summary>The UI is never narrower than 1440 units; below 1640 its upper edge needs a second row.</summary>
    protected static bool IsNarrow => App.Window.Size.X / App.Window.Size.Y * 1080 < 1640;

    float UnitsPerCell => 540 / Camera.Size;

    protected static async Task<T> Over<T>(Task<LandPage> land, T page) where T : ScreenPage
    {
        page.World.AddChild(await land);
        return page;
    }

    /// <summary>The large picture of a person, which isn't always in memory.</summary>
    protected static Task<Sprite> LoadFigure(string person) => App.Assets.LoadAsync<Sprite>(person + "Figure");

    public void Update()
    {
        if (++_frame == 3)
            TakeBackdrop();
        foreach (var (sign, place, up) in _signs)
            sign.Rect.Position = Camera.WorldToScreen(place).AsVector2() / Canvas.ScaleFactor + new Vector2(0, up);
    }

    /// <summary>The land is drawn once for what lies behind a window.</summary>
    void TakeBackdrop()
    {
        if (!_backdrop.Object.IsLive)
            return;
        _backdrop.Texture = Own(App.Graphics.Capture(.6f, withUI: false));
        _backdrop.Color = Color.White;
        World.Active = false;
    }

    /// <summary>Blurs and darkens the world.</summary>
    /// <param name="dim">35% below windows, 59% below popups.</param>
    protected void Veil(float dim = .35f) => Screen.Add(_backdrop, new Image { Color = Palette.Dim.Fade(dim), Rect = { Anchor = Anchor.Fill, Margins = 0 } });

    /// <summary>The ground that is seen there.</summary>
    protected Vector2 Cell(float x, float y)
    {
        var eye = Camera.Object;
        var point = eye.Position + eye.Right * ((x - 960) / UnitsPerCell) + eye.Up * ((540 - y) / UnitsPerCell);
        point -= eye.Forward * (point.Y / eye.Forward.Y);
        return new(point.X, -point.Z);
    }

    /// <summary>Where a point over the ground is seen.</summary>
    protected Vector2 Seen(float x, float y, float height = 0)
    {
        var eye = Camera.Object;
        var way = new Vector3(x, height, -y) - eye.Position;
        return new(960 + Vector3.Dot(way, eye.Right) * UnitsPerCell, 540 - Vector3.Dot(way, eye.Up) * UnitsPerCell);
    }

    protected Vector2 Seen(Vector2 cell, float height = 0) => Seen(cell.X, cell.Y, height);

    /// <summary>Puts a model on the land or on the water, where that place of the screen is.</summary>
    /// <param name="model">Its name.</param>
    /// <param name="x">From the left.</param>
    /// <param name="y">From the top.</param>
    /// <param name="size">1 is its own.</param>
    /// <param name="turn">In degrees.</param>
    /// <param name="up">Over the ground, in cells.</param>
    /// <param name="movement">What it does.</param>
    /// <param name="moment">How much of the movement is over, from 0 to 1.</param>
    protected Task<SceneObject> Stand(string model, float x, float y, float size = 1, float turn = 0, float up = 0, string movement = "idle", float moment = .3f) =>
        Stand(model, Cell(x, y), size, turn, up, movement, moment);

    /// <inheritdoc cref="Stand(string, float, float, float, float, float, string, float)"/>
    /// <param name="cell">Of the land.</param>
    protected async Task<SceneObject> Stand(string model, Vector2 cell, float size = 1, float turn = 0, float up = 0, string movement = "idle", float moment = .3f)
    {
        var thing = await Life.Build(model);
        thing.Position = new(cell.X, up, -cell.Y);
        thing.Scale = new(size);
        thing.Rotation = Rotation.FromDegrees(0, turn, 0);
        World.AddChild(thing);
        if (App.Assets.Get<Model>(model).Clip(movement) is { } clip)
            thing.Add(new ClipPlayer()).Add(clip).Time = clip.Seconds * moment;
        return thing;
    }

    /// <summary>Hangs a sign over a place of the land, where it stays when the window changes. The tail of a bubble ends there.</summary>
    /// <param name="sign">What hangs there.</param>
    /// <param name="x">In cells.</param>
    /// <param name="y">In cells.</param>
    /// <param name="height">Above the ground.</param>
    /// <param name="pivot">The point of the sign that is there. Usually its lower edge is.</param>
    protected void Hang(UIComponent sign, float x, float y, float height, Vector2? pivot = null)
    {
        var bubble = sign as Bubble;
        Put(sign, Anchor.BottomLeft with { Pivot = pivot ?? new(bubble?.TailFrom.X ?? .5f, 0) });
        _signs.Add((sign, new(x, height, -y), bubble?.TailLength ?? 0));
    }

    protected T Put<T>(T thing, Anchor anchor, float x = 0, float y = 0, float width = 0, float height = 0) where T : UIComponent => Put(Screen, thing, anchor, x, y, width, height);

    /// <summary>To the right of the anchor, and above it. Without a size it keeps its own.</summary>
    protected static T Put<T>(UIComponent on, T thing, Anchor anchor, float x = 0, float y = 0, float width = 0, float height = 0) where T : UIComponent
    {
        thing.Rect.Anchor = anchor;
        if (width != 0 || height != 0)
            thing.Rect.Size = new(width, height);
        if (anchor == Anchor.Fill)
            thing.Rect.Margins = 0;
        else
            thing.Rect.Position = new(x, y);
        return Put(on, thing);
    }

    /// <summary>Where it says itself.</summary>
    protected static T Put<T>(UIComponent on, T thing) where T : UIComponent
    {
        on.Object.AddChild(thing);
        return thing;
    }

    /// <summary>The middle of the thing lies there, not its edge.</summary>
    protected static Anchor Middle(Anchor anchor) => anchor with { Pivot = new(.5f) };

    /// <summary>A board, card or plate, on which other things lie.</summary>
    protected static Panel Shape(DrawnShape shape) => new() { With = [new ShapeImage { Shape = shape, TakesPointers = false }] };

    protected static Portrait Face(string person, int back, float radius = 56) => new(App.Assets.Get<Sprite>(person), Color.Hex(back), radius);

    /// <summary>What a player always sees at the upper edge.</summary>
    /// <param name="player">Whose numbers they are. Null: a grown one's.</param>
    protected void AddCounters(SamplePlayer? player = null)
    {
        player ??= SamplePlayer.Grown;
        Put(new Shade(), Anchor.FillTop, 0, 0, 0, 170);
        var level = Put(Shape(new BlockShape(Tone.Milk with { Face = Palette.Paper, Light = Palette.White }, 30, 6)), Anchor.TopLeft, 76, -32, 352, 64);
        Put(level, new Bar(Tone.Honey, 42) { Value = player.Experience / (float)player.NextLevel, Text = $"{player.Experience:N0} / {player.NextLevel:N0}" }, Anchor.Left, 76, 3, 262, 42);
        Put(level, Star(player.Level, 132), Middle(Anchor.Left), 16, 2);
        // Narrow windows have them in a second row.
        Put(new Counter("population", 204) { Text = $"{player.People}", Limit = $"/{player.Homes}" }, Anchor.TopLeft, IsNarrow ? 76 : 478, IsNarrow ? -116 : -32);
        Put(new Counter("farmBarn", 214) { Text = $"{player.Goods}/{player.Room}", Level = player.Goods / (float)player.Room }, Anchor.TopLeft, IsNarrow ? 332 : 734, IsNarrow ? -116 : -32);
        AddPurse(-32, player);
        Put(new RoundButton(Tone.Milk, "settings"), Anchor.TopRight, -22, -26);
    }

    /// <summary>What can be spent, also above windows.</summary>
    protected void AddPurse(float y = -12, SamplePlayer? player = null)
    {
        player ??= SamplePlayer.Grown;
        Put(new Counter("money") { Text = $"{player.Money:N0}", HasPlus = true }, Anchor.TopRight, -362, y);
        Put(new Counter("cash", 186) { Text = $"{player.Cash}", HasPlus = true }, Anchor.TopRight, -122, y);
    }

    /// <summary>What is always at the lower right.</summary>
    /// <returns>The way to the shop.</returns>
    protected MenuButton AddMenu()
    {
        Put(new MenuButton(Tone.Sky, "hammer", "Edit"), Anchor.BottomRight, -194, 26);
        return Put(new MenuButton(Tone.Honey, "bakery", "Shop", 148), Anchor.BottomRight, -16, 26);
    }

    /// <summary>A level.</summary>
    protected static Image Star(int level, float size)
    {
        var star = Icons.Image("exp", size);
        Put(star, Lettering.Outlined($"{level}", size * .32f), Anchor.Center, 0, -.03f * size);
        return star;
    }
}
