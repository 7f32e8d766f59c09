using Corvane.Gui.World;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Story;

/// <summary>What a character says to give a tip. The first click on the character opens the text. The next click, on anything, completes the tip.</summary>
/// <param name="completed">Called when the player has read the text.</param>
sealed class TipMessage(MovableEntityBehaviour character, Action completed)
{
    bool _isListening;

    public BubbleTooltip Tooltip { get; } = new(TipsData.Instance.rewards);

    /// <summary>Whether the player has completed the tip by clicking the character or the text. False if the click was on something else.</summary>
    public bool IsAnswered { get; private set; }

    /// <summary>Shows the speech bubble, at first only with an exclamation mark. Completes when it is visible.</summary>
    public Task Show(LString text)
    {
        const float gap = .1f;
        character.ui.AddUI(Tooltip, character.Bounds.Max.Y * character.Object.Scale.Y + gap, Tooltip.Message);
        Listen();
        return Tooltip.Show(character, text);
    }

    /// <summary>Lets the player complete the tip once. If the server couldn't save that, call this again.</summary>
    public void Listen()
    {
        StopListening();
        _isListening = true;
        character.Alive()?.OnTapEvent += OnTap;
        Tooltip.Alive()?.OnClosed += OnClosed;
    }

    public void Close()
    {
        StopListening();
        Tooltip.Alive()?.Close();
    }

    void StopListening()
    {
        _isListening = false;
        character.Alive()?.OnTapEvent -= OnTap;
        Tooltip.Alive()?.OnClosed -= OnClosed;
    }

    void OnTap() => OpenOrAnswer().Forget();

    /// <summary>Opens the text, or completes the tip if the text is already open. The lock ignores clicks until the camera has reached the character.</summary>
    async Task OpenOrAnswer()
    {
        if (Tooltip.Expanded)
            Complete(isAnswered: true);
        else
            using (character.Lock())
                await Tooltip.TryExpand();
    }

    void OnClosed() => CompleteAfterPress().Forget();

    /// <summary>Called when a press has closed the text. If the press ends with a click on the character, that click has already completed the tip.</summary>
    async Task CompleteAfterPress()
    {
        await Await.While(() => WorldController.Touch != null);
        Complete(isAnswered: false);
    }

    void Complete(bool isAnswered)
    {
        if (!_isListening)
            return;
        IsAnswered = isAnswered;
        StopListening();
        completed();
    }
}
