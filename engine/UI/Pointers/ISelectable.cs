namespace Engine;

/// <summary>Implemented by components that are selected when the player presses them, such as input fields. A press elsewhere ends the selection.</summary>
public interface ISelectable
{
    void OnSelected(bool selected) { }
}
