namespace Corvane.Gui;

/// <summary>Makes a click on its object count as a click outside the screen that contains it. Works while that screen is the top one.</summary>
public sealed class OutsideClickButton : UIComponent, IPointerClick
{
    public void OnPointerClick(PointerEvent e)
    {
        if (Object.GetAbove<UIScreen>() is { active: true } screen)
            screen.OutsideClick();
    }
}
