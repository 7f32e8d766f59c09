namespace Engine;

/// <summary>Told when something below is pressed whose drag it would get: a moving list stops under the finger.</summary>
internal interface IDragWatcher
{
    void OnPressedBelow();
}
