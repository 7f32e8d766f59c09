/*
 * Builds a gallery page of widgets that react to clicks, holding and typing, with a few about
 * activation and text size. Fill adds one section per widget, and each helper returns a finished
 * sample. Their state, such as an amount or a number of loaves, lives in local variables that the
 * callbacks capture, so the page itself has no fields for it. Tree and Mill share the collider
 * shape from Outline.
 */
namespace Corvane.Gallery;

/// <summary>Shows examples of widgets. Most of them handle clicks or typing.</summary>
public sealed class TapsPage : GamePage
{
    /// <summary>
    /// The side of the tree and mill icons. The points in Outline are measured for an icon of this
    /// size, so both must change together.
    /// </summary>
    const float Size = 260;

    static readonly SampleText Hint = new("Name of the farm", "Название фермы", "農場の名前");
    static readonly SampleText Short = new("Short tap", "Короткое нажатие", "短いタップ");
    static readonly SampleText Long = new("Long tap", "Долгое нажатие", "長押し");
    static readonly SampleText Press = new("Press me", "Нажмите", "押してね");
    static readonly SampleText Baking = new("In the oven...", "В печи...", "焼いています…");
    static readonly SampleText Note = new("Read it? Click me away.", "Прочитали? Нажмите, и я исчезну.", "読みましたか？クリックで消えます。");
    static readonly SampleText Again = new("Once more", "Ещё раз", "もう一度");
    static readonly SampleText Open = new("Open the screen", "Открыть экран", "画面を開く");
    static readonly SampleText Ferry = new(
        "The ferry leaves when the last basket is on board.",
        "Паром уйдёт, когда погрузят последнюю корзину.",
        "最後のかごを積みおえたら、渡し船が出ます。");

    [Template("Gallery/Widgets/Taps and typing")]
    public static async Task<TapsPage> Create()
    {
        await SampleGame.StartAsync();
        return new();
    }

    protected override void Fill()
    {
        Add("HoldButton: repeats its action faster and faster while it is held", Amount());
        Add("LongTapHandler: tells short taps from long ones", Tapped());
        Add("SimpleTapHandler: ignores clicks while it is locked, here while the oven bakes", Oven());
        Add("ColliderRaycastTarget: only the tree receives clicks, not the corners beside it", Tree());
        Add("ColliderRaycastFilter: clicks beside the tree reach the mill behind it", Mill());
        Add("DeactivateOnClick: hides an object when it is clicked", Reminder());
        Add("OutsideClickButton: a click on this part of a screen counts as a click outside it",
            Button(Open, () => ScreenController.Screen<MeadowScreen>().Show().Forget()));
        Add("NextFrameActivator: activates objects a few frames later", Lanterns());
        Add("LTextAsianScaler: makes the second text smaller in Asian languages", Line(Sign(isScaled: false), Sign(isScaled: true)));
        Add("NameInputField: accepts letters, digits, spaces and stars. UserInputText: shows a text that isn't translated", Name());
    }

    static UIComponent Name()
    {
        // Created before the input field, whose callback copies the text here at each change.
        var written = new UserInputText(Lettering.Plain("", 32));
        return Line(
            new NameInputField(Hint)
            {
                activateOnShow = false,
                characterLimit = 20,
                onValueChanged = text => written.text = text,
                Rect = { Size = new(460, 64) }
            },
            written.label);
    }

    static Panel Amount()
    {
        // Both buttons capture this one variable. It must match the text below at the start, since
        // the label is only rewritten when a button triggers. The clamp holds it between 0 and
        // 999, so a step up from 999 stays at 999.
        int amount = 10;
        var text = Lettering.Plain("10", 48);
        // A fixed width, so that the room for the number doesn't depend on its digits.
        text.Rect.PreferredWidth = 130;
        RoundButton Step(string glyph, Tone tone, int by) => new(tone, glyph, 42)
        {
            With = [new HoldButton { OnTriggered = () => text.Show($"{amount = Math.Clamp(amount + by, 0, 999)}") }],
        };
        return new() { With = [new Row { Gap = 10, Align = new(0, .5f) }], Children = [Step("remove", Tone.Berry, -1), text, Step("add", Tone.Leaf, 1)] };
    }

    static UIComponent Tapped()
    {
        var text = new LText(Lettering.Plain("", 30)) { text = Press };
        return Line(
            new ItemTile("bakery") { With = [new LongTapHandlerDefault { OnShortTap = () => text.text = Short, OnLongTap = () => text.text = Long }] },
            text);
    }

    static UIComponent Oven()
    {
        int loaves = 0;
        var text = new LText(Lettering.Plain("", 30)) { text = Press };
        // Kept in a variable because the tile needs it as a component and Bake needs it for the
        // lock.
        var taps = new SimpleTapHandler();
        var tile = new ItemTile("bread") { With = [taps] };
        taps.onTapHandler = () => Bake().Forget();
        return Line(tile, text);

        async Task Bake()
        {
            // The lock is held until the method ends, even by an exception. Clicks are ignored
            // meanwhile, so two bakes can't overlap.
            using var busy = taps.Lock();
            text.text = Baking;
            await 2f;
            // The page may have been closed during the wait, and then the text must not be
            // touched. Otherwise the count goes up before it is shown, so the first bake shows 1.
            if (!text.IsDestroyed)
                text.text = GlobalKeys.XValueMerged[++loaves];
        }
    }

    static Image Tree()
    {
        var tree = Icons.Image("appleTree", Size);
        // The click handler sits on this child together with the collider, not on the image, so
        // the outline decides what counts as a click. The whole tree still pulses.
        tree.Object.AddChild(new ColliderRaycastTarget { Rect = { Size = new(Size) }, With = [Outline(), new ClickHandler { callback = () => tree.Pulse() }] });
        return tree;
    }

    static Panel Mill()
    {
        var container = new Panel { Rect = { PreferredWidth = 400, PreferredHeight = Size } };
        // Both icons are 260 wide. Around the centres 130 and 270 the mill covers 0 to 260 and the
        // tree 140 to 400, which fills the width of 400 and makes them overlap from 140 to 260.
        // The tree is added last and lies in front, so only it needs the outline and the filter.
        container.Add(Picture("feedMill").Around(130, 130), Picture("appleTree", Outline(), new ColliderRaycastFilter()).Around(270, 130));
        return container;

        static Image Picture(string name, params ReadOnlySpan<Component> more)
        {
            var picture = Icons.Image(name, Size);
            // Here the image itself has to receive the clicks, as there is no separate target like
            // the one in Tree.
            picture.TakesPointers = true;
            picture.Object.Add(new ClickHandler { callback = () => picture.Pulse() });
            foreach (var component in more)
                picture.Object.Add(component);
            return picture;
        }
    }

    /// <summary>Creates a collider in the shape of the tree in the icon <c>appleTree</c>.</summary>
    static FlatCollider Outline()
    {
        var outline = new FlatCollider();
        // The points are relative to the centre of the icon, which reaches from -130 to 130. They
        // go round from the narrow trunk at -120 over the widest part, 220 across at a height of
        // 20, to the top at 110. The cast gives the list of points its array type.
        outline.SetOutlines((Vector2[])[new(-30, -120), new(40, -120), new(110, 20), new(60, 110), new(-60, 110), new(-110, 20)]);
        return outline;
    }

    static UIComponent Reminder()
    {
        var note = Bubble.Speech(Note.ToString());
        note.Object.Add(new DeactivateOnClick());
        // The note only hides when it is clicked and isn't destroyed, so the button can bring back
        // the same object.
        return Line(Button(Again, () => note.Object.Active = true), note);
    }

    /// <summary>Shows a row of lanterns that light up one after the other.</summary>
    static UIComponent Lanterns()
    {
        var lanterns = new Panel { With = [new Row { Gap = 8 }] };
        for (int i = 0; i < 7; i++)
        {
            var light = Icons.Image("storyPoints", 96);
            // The light starts hidden above its dark lantern, so that the activator has something
            // to switch on.
            light.Object.Active = false;
            // The activator sits on the panel, which is active, and not on the hidden light. The
            // waits grow by 12 frames per lantern: 1, 13, 25 and so on up to 73.
            lanterns.Object.AddChild(new Panel
            {
                With = [new NextFrameActivator { skipFrames = 1 + 12 * i, activations = [light] }],
                Rect = { Size = new(96) },
                Children = [Icons.Image("lanternOut", 96), light]
            });
        }
        // Switching the whole row off and on within one click makes the activators start over.
        return Line(Button(Again, () =>
        {
            lanterns.Object.Active = false;
            lanterns.Object.Active = true;
        }), lanterns);
    }

    static Panel Sign(bool isScaled)
    {
        var text = new LText(Lettering.Plain("", 34)) { text = Ferry };
        (text.label.Wraps, text.label.Align) = (true, new(.5f));
        // The two signs differ only in this step, so any difference in size comes from the scaler.
        // It works on the text it is given and isn't kept.
        if (isScaled)
            _ = new LTextAsianScaler(text);
        var sign = new Panel { With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 24, 7) }], Rect = { Size = new(420, 170) } };
        // The text is 372 wide in a sign of 420, which leaves 24 on both sides.
        sign.Add(text.At(24, 18, 372, 126));
        return sign;
    }

    /// <summary>
    /// The words are turned into a plain string once, when the button is created.
    /// </summary>
    static BlockButton Button(SampleText words, Action clicked) =>
        new(Tone.Leaf, words.ToString()) { FontSize = 30, Clicked = clicked, Rect = { Size = new(280, 80) } };
}
