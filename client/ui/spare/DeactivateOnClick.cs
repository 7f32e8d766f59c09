namespace Corvane.Gui;

/// <summary>Hides its object when the object is clicked.</summary>
public sealed class DeactivateOnClick : UIComponent, IPointerClick
{
    public void OnPointerClick(PointerEvent e) => Object.Active = false;
}
