namespace Engine;

/// <summary>Implemented by components that react to a press before the drag begins. For example, a moving list stops when the player touches it.</summary>
internal interface IDragWatcher
{
    void OnPressedBelow();
}
