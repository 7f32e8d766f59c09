namespace Corvane;

/// <summary>The cameras that show the world. Screens which cover it switch them off.</summary>
public sealed class Cameras : Component
{
    static Cameras? s_instance;

    /// <summary>None while no world is loaded.</summary>
    public static Cameras? Instance => s_instance.Alive();

    /// <summary>Shows the ground and what stands on it.</summary>
    public required Camera TerrainCamera { get; init; }

    public bool IsWorldVisible { get; private set; } = true;

    public void SetWorldVisible(bool visible)
    {
        IsWorldVisible = visible;
        TerrainCamera.Enabled = visible;
    }

    protected override void OnCreate() => s_instance = this;
}
