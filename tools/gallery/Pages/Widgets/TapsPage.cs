namespace Corvane.Gallery;

public sealed class TapsPage : GamePage
{
    static readonly SampleText Hint = new("Name of the farm", "Название фермы", "農場の名前");
    static readonly SampleText Short = new("Short tap", "Короткое нажатие", "短いタップ");
    static readonly SampleText Long = new("Long tap", "Долгое нажатие", "長押し");
    static readonly SampleText Press = new("Press me", "Нажмите", "押してね");

    [Template("Gallery/Widgets/Taps and typing")]
    public static async Task<TapsPage> Create()
    {
        await SampleGame.StartAsync();
        return new();
    }

    protected override void Fill()
    {
        Add("Held, a button acts ever faster", Amount());
        Add("A long tap counts while it is held", Tapped());
        Add("Only the tree can be hit, not the corners beside it", Tree());
        Add("A name: letters, digits, spaces and stars", new NameInputField(Hint) { activateOnShow = false, characterLimit = 20, Rect = { Size = new(460, 64) } });
    }

    static Panel Amount()
    {
        int amount = 10;
        var text = Lettering.Plain("10", 48);
        text.Rect.PreferredWidth = 130;
        RoundButton Step(string glyph, Tone tone, int by) => new(tone, glyph, 42)
        {
            With = [new HoldButton { OnTriggered = () => text.Show($"{amount = Math.Clamp(amount + by, 0, 999)}") }],
        };
        return new() { With = [new Row { Gap = 10, Align = new(0, .5f) }], Children = [Step("remove", Tone.Berry, -1), text, Step("add", Tone.Leaf, 1)] };
    }

    static Panel Tapped()
    {
        var text = new LText(Lettering.Plain("", 30)) { text = Press };
        var tile = new ItemTile("bakery") { With = [new LongTapHandlerDefault { OnShortTap = () => text.text = Short, OnLongTap = () => text.text = Long }] };
        return new() { With = [new Row { Gap = 24, Align = new(0, .5f) }], Children = [tile, text] };
    }

    static Image Tree()
    {
        var tree = Icons.Image("appleTree", 260);
        var outline = new FlatCollider();
        outline.SetOutlines((Vector2[])[new(-30, -120), new(40, -120), new(110, 20), new(60, 110), new(-60, 110), new(-110, 20)]);
        tree.Object.AddChild(new ColliderRaycastTarget { Rect = { Size = new(260) }, With = [outline, new ClickHandler { callback = () => tree.Pulse() }] });
        return tree;
    }
}
