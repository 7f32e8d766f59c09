namespace Corvane;

/// <summary>A message box above everything else. It uses no picture files, so that it works even if they can't be loaded.</summary>
sealed class NativeDialog : UIComponent, IUpdate
{
    readonly TaskCompletionSource<int> _answer = new();
    readonly Question _question;
    readonly ClickDelay _clickDelay = new();

    /// <param name="buttons">The texts of the buttons. The first one is highlighted and shown at the right.</param>
    public NativeDialog(string title, string message, IReadOnlyList<string> buttons)
    {
        With = [KitCanvas.Create(CanvasOrder.Question), new Image { Color = Palette.Dim.Fade(.59f) }, _clickDelay];

        Buttons = [.. buttons.Select(ButtonOf)];
        _question = new([.. Buttons.Reverse()]);
        _question.Popup.Board.Text = title;
        _question.Text.HasTags = false;
        _question.Text.Text = message;
        _question.Fit();
        Children = [_question.Popup];
    }

    public IReadOnlyList<BlockButton> Buttons { get; }

    /// <summary>Completes with the index of the pressed button.</summary>
    public Task<int> Answer => _answer.Task;

    /// <summary>Loads the fonts if necessary. Returns false if they can't be loaded, so that no message box can be shown.</summary>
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
            Log.Warning($"The fonts for message boxes can't be loaded: {failure.Message}");
            return false;
        }
    }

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

    /// <summary>Presses the only button in the next frame. Otherwise the same key press could also close a screen behind the message box.</summary>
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
