namespace Corvane.Gui.Trade;

/// <summary>Tells when it is pressed, and when it is let go.</summary>
public sealed class IslandHintButton : UIComponent, IPointerDown, IPointerUp
{
    public IslandHintButton() => With = [new TouchArea()];

    public Action? OnHintButtonPointerDown { get; init; }

    public Action? OnHintButtonPointUp { get; init; }

    void IPointerDown.OnPointerDown(PointerEvent e) => OnHintButtonPointerDown?.Invoke();

    void IPointerUp.OnPointerUp(PointerEvent e) => OnHintButtonPointUp?.Invoke();
}
