namespace Corvane.Gui;

/// <summary>Makes the button beside it act when it is pressed, and again and again, ever faster, while it is held: <c>new RoundButton(...) { With = [new HoldButton { OnTriggered = AddOne }] }</c>.</summary>
/// <remarks>It doesn't ask whether the button may be used.</remarks>
public sealed class HoldButton : UIComponent, IPointerDown, IPointerUp
{
    const float FirstInterval = .5f, ShortestInterval = .07f;

    CanvasGroup? _canvasGroup;
    Routine _repeats;

    public Action? OnTriggered { get; set; }

    /// <summary>Whether the button is seen. It takes presses all the same.</summary>
    public bool Active
    {
        get;
        set
        {
            field = value;
            (_canvasGroup ??= Object.GetOrAdd<CanvasGroup>()).Alpha = value ? 1 : 0;
        }
    } = true;

    public void OnPointerDown(PointerEvent e)
    {
        if (e.Button != MouseButton.Left)
            return;
        _repeats.Stop();
        _repeats = StartRoutine(Repeat());
    }

    public void OnPointerUp(PointerEvent e)
    {
        if (e.Button == MouseButton.Left)
            _repeats.Stop();
    }

    /// <summary>Runs in real time, so that a game that is slowed down buys no slower.</summary>
    IEnumerator<Wait> Repeat()
    {
        OnTriggered?.Invoke();
        for (int count = 0; ; count++)
        {
            double next = App.Clock.Now + MathF.Max(ShortestInterval, FirstInterval - MathF.Sqrt(count) / 6);
            while (App.Clock.Now < next)
                yield return Wait.NextFrame;
            OnTriggered?.Invoke();
        }
    }
}
