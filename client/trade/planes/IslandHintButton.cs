namespace Corvane.Gui.Trade;

/// <summary>A button that also reports when it is pressed and released, to show a hint in the meantime.</summary>
public sealed class IslandHintButton : UIComponent, IPointerDown, IPointerUp, IPointerClick
{
    /// <summary>The maximum duration of a click, in seconds. A longer press only shows the hint.</summary>
    const float LongestClick = .4f;

    public IslandHintButton() => With = [new TouchArea()];

    public Action? OnHintButtonPointerDown { get; init; }

    public Action? OnHintButtonPointUp { get; init; }

    public Action? Clicked { get; init; }

    void IPointerDown.OnPointerDown(PointerEvent e) => OnHintButtonPointerDown?.Invoke();

    void IPointerUp.OnPointerUp(PointerEvent e) => OnHintButtonPointUp?.Invoke();

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (e is { PressTime: < LongestClick, ClickCount: 1 })
            Clicked?.Invoke();
    }
}
