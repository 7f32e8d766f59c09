namespace Corvane.Gui;

/// <summary>Repeats an action while the button on its object is held, faster and faster: <c>With = [new HoldButton { OnTriggered = AddOne }]</c>.</summary>
/// <remarks>This also works if the button is disabled.</remarks>
public sealed class HoldButton : UIComponent, IPointerDown, IPointerUp
{
    const float FirstInterval = .5f, ShortestInterval = .07f;

    CanvasGroup? _canvasGroup;
    Routine _repeats;

    public Action? OnTriggered { get; set; }

    /// <summary>Whether the button is visible. This only changes its opacity, so an invisible button still reacts to presses.</summary>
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

    /// <summary>Repeats the action. Uses real time, so that it isn't slower while the game is slowed down.</summary>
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
