namespace Corvane.Gui;

/// <summary>Counts as a click beside the screen that it is part of, while that is on top.</summary>
public sealed class OutsideClickButton : UIComponent, IPointerClick
{
    public void OnPointerClick(PointerEvent e)
    {
        if (Object.GetAbove<UIScreen>() is { active: true } screen)
            screen.OutsideClick();
    }
}
