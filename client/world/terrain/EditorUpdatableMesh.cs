namespace Corvane.World;

/// <summary>Builds the terrain below this object when its scene is edited instead of played. In the game, the terrain is built after loading.</summary>
public sealed class EditorUpdatableMesh : Component, IEditable
{
    protected override void OnCreate()
    {
        if (Object.Scene is not { IsPlaying: false })
            return;
        foreach (var mesh in Object.AllBelow<IUpdatableMesh>(inactive: true).ToArray())
            mesh.Refresh();
    }
}
