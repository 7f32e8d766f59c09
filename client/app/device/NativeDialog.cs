using Corvane.Kit;

namespace Corvane;

/// <summary>A question of the device: over all that the game shows, and made of nothing but text.</summary>
sealed class NativeDialog : UIComponent
{
    const float TextWidth = 720, TextSize = 34, Padding = 56, ButtonHeight = 96;

    readonly TaskCompletionSource<int> _answer = new();
    readonly Popup _popup;

    /// <param name="title">What it is about.</param>
    /// <param name="message">As long as need be.</param>
    /// <param name="buttons">The first one is what the player most likely wants. It stands at the right.</param>
    public NativeDialog(string title, string message, IReadOnlyList<string> buttons)
    {
        var canvas = KitCanvas.Create();
        canvas.SortingOrder = CanvasOrder.Question;
        With = [canvas, new Image { Color = Palette.Dim.Fade(.59f) }];

        var text = Lettering.Sentence(message, TextSize);
        text.HasTags = false;
        text.Align = new(.5f);
        float textHeight = text.Measure(TextWidth).Y;
        text.Rect.Anchor = Anchor.Top;
        text.Rect.Position = new(0, -Padding - 20);
        text.Rect.Size = new(TextWidth, textHeight);

        Buttons = [.. buttons.Select((button, index) => ButtonOf(button, index, buttons.Count))];
        _popup = new Popup(title, TextWidth + 2 * Padding + 28, textHeight + ButtonHeight + 2.6f * Padding + 60) { Rect = { Anchor = Anchor.Center } };
        _popup.Content.Object.AddChild(text);
        _popup.Content.Object.AddChild(new Panel
        {
            With = [new Row { Gap = 28, Align = new(.5f) }],
            Rect = { Anchor = Anchor.FillBottom, Position = new(0, 32), Size = new(0, ButtonHeight) },
            Children = [.. Buttons.Reverse().Select(button => button.Object)],
        });
        Children = [_popup];
    }

    public IReadOnlyList<BlockButton> Buttons { get; }

    /// <summary>The index of the button.</summary>
    public Task<int> Answer => _answer.Task;

    /// <summary>Reads the fonts, if nobody has done it yet.</summary>
    public static async Task<bool> CanBeShown()
    {
        if (FontFace.Default.Alive() != null)
            return true;
        try
        {
            await Fonts.LoadAsync();
            return true;
        }
        catch (AssetException failure)
        {
            Log.Warning(failure.Message);
            return false;
        }
    }

    protected override void OnCreate() => _popup.Open();

    BlockButton ButtonOf(string text, int index, int count) => new(index == 0 ? Tone.Leaf : Tone.Milk, text)
    {
        Clicked = () =>
        {
            this.DestroyObject();
            _answer.TrySetResult(index);
        },
        Rect = { Size = new(count > 2 ? 240 : 340, ButtonHeight) },
    };
}
