namespace Engine;

public sealed class Button : Control, IPointerClick
{
    public Action? Clicked { get; set; }

    /// <summary>As if the player had clicked: nothing happens when it can't be used.</summary>
    public void Click()
    {
        if (CanUse)
            Clicked?.Invoke();
    }

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (e.Button == MouseButton.Left)
            Click();
    }
}
