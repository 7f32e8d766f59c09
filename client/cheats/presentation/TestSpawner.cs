using Corvane.Services;
using Corvane.World;

namespace Cheats;

/// <summary>Fills the view with animals, to test the performance.</summary>
public sealed class TestSpawner : Component, IDebugWidget
{
    const int SpawnCount = 50, Rows = 5;

    const float Offset = 1;

    static readonly string[] Templates = ["cow", "pig", "lama", "duck"];

    /// <summary>The parent of all animals. It is destroyed to remove them.</summary>
    SceneObject? _container;

    int _count;

    public bool DebugEnabled => WorldController.Instance?.CurrentScene != null;

    public void DebugGUI(DebugGui gui)
    {
        if (gui.Button($"Spawn {SpawnCount}"))
            for (int i = 0; i < SpawnCount; i++)
                Spawn().Forget();
        if (_container == null || !gui.Button("Destroy All"))
            return;
        _container.Destroy();
        _container = null;
        _count = 0;
    }

    /// <summary>Adds an animal. Every five of them form a column.</summary>
    async Task Spawn()
    {
        var container = _container ??= Object.AddChild(new SceneObject { Position = WorldController.Instance!.CameraController.WorldFocus });
        var position = new Vector3(Offset * (_count / Rows), 0, Offset * (_count % Rows));
        _count++;
        var model = await App.Assets.LoadAsync<Model>(Templates[Random.Shared.Next(Templates.Length)]);
        var thing = await model.BuildAsync();
        if (container.IsDestroyed)
            return;
        thing.Position = position;
        thing.Rotation = Rotation.FromDegrees(0, 180, 0);
        container.AddChild(thing);
    }
}
