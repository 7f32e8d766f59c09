using Corvane.Services;
using Corvane.World;

namespace Cheats;

/// <summary>Adds many animals to the view, to test the performance. The developers' console shows its buttons.</summary>
public sealed class TestSpawner : Component, IDebugWidget
{
    const int SpawnCount = 50, Rows = 5;

    /// <summary>The distance between neighbouring animals, in world units.</summary>
    const float Offset = 1;

    static readonly string[] Templates = ["cow", "pig", "lama", "duck"];

    /// <summary>The parent of all animals, at the position of the first one. Null if there are none.</summary>
    SceneObject? _container;

    /// <summary>The number of animals, including those that are still loading.</summary>
    int _count;

    public bool DebugEnabled => WorldController.Instance?.CurrentScene != null;

    public void DebugGUI(DebugGui gui)
    {
        if (gui.Button($"Spawn {SpawnCount}"))
            for (int i = 0; i < SpawnCount; i++)
                Spawn().Forget();
        if (_container != null && gui.Button("Destroy All"))
        {
            _container.Destroy();
            _container = null;
            _count = 0;
        }
    }

    /// <summary>Adds a random animal, seen from behind, at the next free position. The positions are filled column by column.</summary>
    async Task Spawn()
    {
        _container ??= Object.AddChild(new SceneObject { Position = WorldController.Instance!.CameraController.WorldFocus });
        int column = _count / Rows, row = _count % Rows;
        _count++;
        var animal = await App.Assets.BuildAsync(Templates[Random.Shared.Next(Templates.Length)], _container);
        // Null if all animals were destroyed while this one was loading.
        animal?.Position = new(Offset * column, 0, Offset * row);
        animal?.Rotation = Rotation.FromDegrees(0, 180, 0);
    }
}
