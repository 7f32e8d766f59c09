using Corvane.Kit;

namespace Corvane;

/// <summary>A question of the device: over all that the game shows, and made of nothing but text.</summary>
sealed class NativeDialog : UIComponent, IUpdate
{
    readonly TaskCompletionSource<int> _answer = new();
    readonly Question _question;
    readonly ClickDelay _clickDelay = new();

    /// <param name="title">What it is about.</param>
    /// <param name="message">As long as need be.</param>
    /// <param name="buttons">The first one is what the player most likely wants. It stands at the right.</param>
    public NativeDialog(string title, string message, IReadOnlyList<string> buttons)
    {
        var canvas = KitCanvas.Create();
        canvas.SortingOrder = CanvasOrder.Question;
        With = [canvas, new Image { Color = Palette.Dim.Fade(.59f) }, _clickDelay];

        Buttons = [.. buttons.Select(ButtonOf)];
        _question = new([.. Buttons.Reverse()]);
        _question.Popup.Board.Text = title;
        _question.Text.HasTags = false;
        _question.Text.Text = message;
        _question.Fit();
        Children = [_question.Popup];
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
        catch (Exception failure) when (failure is AssetException or IOException)
        {
            Log.Warning(failure.Message);
            return false;
        }
    }

    /// <summary>Where there is nothing to choose, a key is enough.</summary>
    public void Update()
    {
        if (Buttons.Count == 1 && (App.Input.Pressed(Key.Escape) || App.Input.Pressed(Key.Enter)))
            AnswerNextFrame().Forget();
    }

    protected override void OnCreate()
    {
        _question.Popup.Open();
        _clickDelay.Begin();
    }

    /// <summary>In this one the key belongs to the question, and mustn't close what lies behind it.</summary>
    async Task AnswerNextFrame()
    {
        await Wait.NextFrame;
        if (!IsDestroyed)
            Buttons[0].Clicked?.Invoke();
    }

    BlockButton ButtonOf(string text, int index) => new(index == 0 ? Tone.Leaf : Tone.Milk, text, radius: 28)
    {
        Clicked = () =>
        {
            this.DestroyObject();
            _answer.TrySetResult(index);
        },
    };
}
