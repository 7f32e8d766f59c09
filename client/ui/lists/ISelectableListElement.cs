namespace Corvane.Gui;

/// <summary>An element of a list that looks different while it is the chosen one.</summary>
public interface ISelectableListElement
{
    void SetSelected(bool selected);
}
