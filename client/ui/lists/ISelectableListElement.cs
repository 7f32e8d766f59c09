namespace Corvane.Gui;

/// <summary>A list element that looks different while it is selected.</summary>
public interface ISelectableListElement
{
    void SetSelected(bool selected);
}
