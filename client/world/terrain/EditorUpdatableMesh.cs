namespace Corvane.World;

/// <summary>Shapes the land below it when its scene is opened for editing. In the game that is done when the whole scene is there.</summary>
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
