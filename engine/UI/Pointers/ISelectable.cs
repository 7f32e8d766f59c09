namespace Engine;

/// <summary>Becomes <see cref="Pointers.Selected"/> when it, or something below that isn't selectable, is pressed. A press on anything else ends that.</summary>
public interface ISelectable
{
    void OnSelected(bool selected);
}
