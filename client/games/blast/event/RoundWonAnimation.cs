using Corvane.Streets;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Games;

/// <summary>Shows the town after a won round: the full truck leaves the sorting yard, and Avani cheers. Disposing it restores the camera.</summary>
sealed class RoundWonAnimation : IDisposable
{
    /// <summary>Half the height of the view during the animation, in world units. <see cref="_width"/> is its whole width.</summary>
    const float HalfHeight = 2.7f;
    readonly float _width = 2 * HalfHeight * App.Window.Size.X / App.Window.Size.Y;
    readonly WorldCameraController _camera = WorldController.Instance!.CameraController;
    readonly Canvas _signs = WorldController.Instance!.CurrentScene!.UI;
    readonly (Vector3 Focus, float Size) _previousView;
    readonly SceneObject _truck = new("Truck");
    CharacterBehaviour? _avani;

    /// <summary>Moves the camera so that the yard is in the left half of the screen, slightly above the middle. Hides the signs in the town.</summary>
    RoundWonAnimation(Vector3 yard)
    {
        _previousView = (_camera.WorldFocus, _camera.Size);
        _camera.SetCameraSize(HalfHeight);
        float rightOfYard = .25f * _width, belowYard = .06f * HalfHeight;
        // On the screen, distances towards the player look half as long as on the ground.
        _camera.SetCameraPosition(yard + FieldSpace.Right * rightOfYard + FieldSpace.Near * (2 * belowYard));
        _signs.Enabled = false;
    }

    /// <summary>Moves the camera to the sorting yard, where the truck leaves and Avani cheers.</summary>
    /// <returns>Null if the town has no sorting yard.</returns>
    public static async Task<RoundWonAnimation?> Begin()
    {
        if (GameScenePlayerCity.Get()?.GetSlot<GarbageTruckEntityBehaviour>() is not { } yard)
            return null;
        var position = yard.Object.WorldPosition;
        var animation = new RoundWonAnimation(position);
        var run = GameRun.Current;
        try
        {
            await animation.ShowAvani(position + FieldSpace.Near * 1.5f + FieldSpace.Right * .4f);
            await animation.SendTruck(yard);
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
        _camera.SetCameraSize(_previousView.Size);
        _camera.SetCameraPosition(_previousView.Focus);
        // A tutorial that has started during the animation has saved the wrong camera size, and would restore it later. Replaces it with the normal size.
        WorldController.Instance?.SaveCameraSize();
    }

    async Task ShowAvani(Vector3 position)
    {
        if (GameSceneMovables.Get() is { } movables)
            _avani = await movables.SpawnEntity<CharacterBehaviour>(GlobalConfigs.Instance.characters.avani);
        _avani?.Object.WorldPosition = position;
        _avani?.View!.Model.PlayAnim("joy");
    }

    /// <summary>Lets the truck drive from the yard towards the city hall. If no road leads there, the animation has no truck.</summary>
    async Task SendTruck(GarbageTruckEntityBehaviour yard)
    {
        if (GameScenePlayerCity.Get()?.GetSlot(GlobalConfigs.Instance.slots.cityHall.itemId) is not { } cityHall)
            return;
        var path = await GameSceneMovables.GetProvider(MovableMoveType.Vehicle).GetPath(MovableMoveType.Vehicle, yard, cityHall);
        if (path.Count < 2)
            return;
        // No other vehicle may be in the way as long as the truck is visible.
        if (GameSceneTraffic.Get() is { IsLoaded: true } traffic)
            await traffic.ClearPath(path, length: 2 * _width);
        yard.Object.Scene!.Add(_truck);
        _truck.AddChild(new EntityView(await App.Assets.BuildAsync("sortingTruck")));
        // Keeps other vehicles from driving into the truck.
        _truck.Add(new TrafficObstacle());
        _truck.FollowPath([.. path], Utils.GetMoveDuration(path, speed: .6f), new() { Forward = -Vector3.UnitZ });
    }
}
