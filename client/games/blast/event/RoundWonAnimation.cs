using Corvane.Streets;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Games;

/// <summary>Shows the town after a won round: the full truck leaves the sorting yard, and Avani cheers. Disposing it restores the camera.</summary>
sealed class RoundWonAnimation : IDisposable
{
    /// <summary>The camera's size, and the yard's offsets from the middle of the screen, to the left and up. An offset of 1 reaches the edge.</summary>
    const float Size = 2.7f, Left = .5f, Up = .06f;

    /// <summary>The speed of the truck, in world units per second.</summary>
    const float TruckSpeed = .6f;

    readonly WorldCameraController _camera = WorldController.Instance!.CameraController;
    readonly Canvas _signs = WorldController.Instance!.CurrentScene!.UI;
    readonly (Vector3 Focus, float Size) _before;
    readonly SceneObject _truck = new("Truck");
    CharacterBehaviour? _avani;

    RoundWonAnimation() => _before = (_camera.WorldFocus, _camera.Size);

    /// <summary>Moves the camera to the sorting yard, where the truck leaves and Avani cheers.</summary>
    /// <returns>Null if the town has no sorting yard.</returns>
    public static async Task<RoundWonAnimation?> Begin()
    {
        if (GameScenePlayerCity.Get()?.GetSlot<GarbageTruckEntityBehaviour>() is not { } yard)
            return null;
        var (animation, run) = (new RoundWonAnimation(), GameRun.Current);
        try
        {
            await animation.Show(yard);
            return animation;
        }
        catch (Exception failure)
        {
            animation.Dispose();
            if (run.IsOver)
                throw new OperationCanceledException("The game has restarted during the animation.", failure);
            throw;
        }
    }

    public void Dispose()
    {
        _truck.Destroy();
        _avani.DestroyObject();
        if (_signs.IsDestroyed)
            return;
        _signs.Enabled = true;
        _camera.SetCameraSize(_before.Size);
        _camera.SetCameraPosition(_before.Focus);
        // A tutorial that has started during the animation has saved the wrong camera size, and would restore it later. Replaces it with the normal size.
        WorldController.Instance?.SaveCameraSize();
    }

    async Task Show(GarbageTruckEntityBehaviour yard)
    {
        var position = yard.Object.WorldPosition;
        float width = Size * App.Window.Size.X / App.Window.Size.Y;
        _camera.SetCameraSize(Size);
        _camera.SetCameraPosition(position + FieldSpace.Right * (Left * width) + FieldSpace.Near * (2 * Up * Size));
        _signs.Enabled = false;

        if (GameSceneMovables.Get() is { } movables && await movables.SpawnEntity<CharacterBehaviour>(GlobalConfigs.Instance.characters.avani) is { } avani)
        {
            _avani = avani;
            avani.Object.WorldPosition = position + FieldSpace.Near * 1.5f + FieldSpace.Right * .4f;
            avani.View!.Model.PlayAnim("joy");
        }
        if (GameScenePlayerCity.Get()?.GetSlot(GlobalConfigs.Instance.slots.cityHall.itemId) is not { } cityHall)
            return;
        var path = await GameSceneMovables.GetProvider(MovableMoveType.Vehicle).GetPath(MovableMoveType.Vehicle, yard, cityHall);
        if (path.Count < 2)
            return;
        if (GameSceneTraffic.Get() is { IsLoaded: true } traffic)
            await traffic.ClearPath(path, 4 * width);
        yard.Object.Scene!.Add(_truck);
        _truck.AddChild(new EntityView(await App.Assets.BuildAsync("sortingTruck")));
        // Keeps other vehicles from driving into the truck.
        _truck.Add(new TrafficObstacle());
        _truck.FollowPath([.. path], Utils.GetMoveDuration(path, TruckSpeed), new() { Forward = -Vector3.UnitZ });
    }
}
