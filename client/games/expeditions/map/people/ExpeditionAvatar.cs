using Corvane.Gui.World;
using Corvane.Story;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Games;

/// <summary>The character that walks the map for the player.</summary>
/// <remarks>There is at most one walk at a time. A new one interrupts the last one, except while the avatar can't be stopped.</remarks>
public sealed class ExpeditionAvatar : WorldComponent<ExpeditionAvatar>
{
    static readonly Lkey NoWay = "Something is in the way.", NoGround = "There is no path here.", Clouds = "Nobody has been there yet. Clear the way first.";

    readonly Spot _spot = new();
    ExpeditionSceneGrid _grid = null!;
    CharacterBehaviour _character = null!;

    /// <summary>The last walk. The task is complete when the avatar stands still again.</summary>
    Task<bool> _currentMoveTask = Task.FromResult(true);

    /// <summary>Interrupts the last walk when a new one starts, or when the avatar must stop.</summary>
    readonly InterruptibleProcess _process = new();

    /// <summary>Locked while the avatar can't be stopped: it clears an obstacle, or walks a path on which it disappears and appears again.</summary>
    readonly NestedLock _uninterruptible = new();

    /// <summary>The cell that the avatar occupies in the grid, or null before the map has loaded. Usually changes only at the end of a walk.</summary>
    public Vector2Int? LastPosition { get; private set; }

    /// <summary>The point in the world where the player sees the avatar now, even in the middle of a walk.</summary>
    public Vector3 AvatarPosition => _character.Object.WorldPosition;

    /// <summary>The avatar's cell according to the profile. During a walk, this is already the end of the walk.</summary>
    Vector2Int Destination => ExpeditionScenes.InstanceReadonly.GetAvatarPosition(SceneData);

    bool IsWalking => !_currentMoveTask.IsCompleted;

    ExpeditionSceneData SceneData => ((ExpeditionScene)Scene).SceneData;

    /// <summary>Sends the avatar to a point that the player has clicked. If the avatar can't go there, a message at the point says why.</summary>
    public void MoveTo(Vector3 point)
    {
        var cell = ExpeditionSceneGrid.GetWorldToCellPosition(point);
        if (CanStand(cell) && FindPath(cell) != null)
        {
            MoveTo(cell).Forget();
            return;
        }
        var reason = _grid[cell].HasClouds ? Clouds
            : !_grid[cell].HasFlag(ExpeditionSceneGrid.Flags.Passable) ? NoGround
            : NoWay;
        _spot.Object.WorldPosition = point;
        SimpleBubble.Refuse(_spot, reason);
    }

    /// <summary>Sends the avatar to a cell. If no path leads there, the avatar stays where it is, for example to clear an obstacle from a distance.</summary>
    /// <returns>False if the avatar can't stand there or can't be stopped now, or if the walk was interrupted. A missing path counts as success.</returns>
    public async Task<bool> MoveTo(Vector2Int cell)
    {
        // The avatar is already there or on its way.
        if (cell == Destination)
            return !IsWalking || await _currentMoveTask;
        if (!CanStand(cell) || !TryInterruptMove())
            return false;
        var token = _process.New();
        // The new walk starts where the previous one stops, so the previous one must end first.
        if (IsWalking)
            await _currentMoveTask;
        // In the meantime, another call may have chosen another cell.
        if (token.interrupted)
            return false;
        if (FindPath(cell) is not { } path)
            return true;
        _currentMoveTask = Walk(path, token);
        return await _currentMoveTask;
    }

    /// <summary>Stops the avatar where it is, if it is walking. Returns false if the avatar can't be stopped now.</summary>
    public bool TryInterruptMove()
    {
        if (_uninterruptible.Locked)
            return false;
        if (IsWalking)
        {
            _process.Interrupt();
            _character.Alive()?.InterruptMove();
        }
        return true;
    }

    /// <summary>Turns the avatar towards an obstacle and plays the animation of clearing it.</summary>
    public Tween PlayDemolishAnim(ExpeditionObstacleBehaviour obstacle)
    {
        var busy = _uninterruptible.Lock();
        var offset = obstacle.Object.WorldPosition - AvatarPosition;
        // Not part of the sequence, because that calls all its remaining steps if the player interrupts it.
        SoundConfig.C.startExpansionClearingEvent.PlayOnceInDefault();
        var sequence = new Sequence(this);
        sequence.Append(_character.Object.TurnTo(Rotation.Look(offset with { Y = 0 }), seconds: .3f));
        sequence.Call(() => _character.PlayAnim(CharacterAnimType.Rummage, 1));
        sequence.Delay(obstacle.Data.demolishTime);
        return sequence.OnEnd(_ =>
        {
            busy.Dispose();
            _character.Alive()?.PlayAnim(CharacterAnimType.Idle);
        });
    }

    public void FocusCamera() => WorldController.Instance!.CameraController.SetCameraPosition(AvatarPosition);

    protected override async Task OnLoadScene()
    {
        _grid = (await ExpeditionSceneGrid.GetAsync(this, Scene))!;
        var movables = (await GameSceneMovables.GetAsync(this, Scene))!;
        _character = (await movables.SpawnEntity<CharacterBehaviour>(((ExpeditionScene)Scene).ExpeditionData!.avatarCharacter!))!;
        // Clicks must reach the objects behind the avatar.
        foreach (var collider in _character.Object.AllBelow<Collider>(inactive: true).ToArray())
            collider.Enabled = false;
        Object.AddChild(_spot);
        await _spot.Spawn(Scene);
        // The map's entities come into the grid first, because the avatar may stand on a bridge.
        await ExpeditionPlayerMap.GetAsync(this, Scene);
        UpdatePosition();
        Own(EventManager.Instance.AddHandler<Scenario.Changed>(OnScenarioChanged));
        // The goal hint searches a new path now. If the avatar is already walking again, its old cell must not block that path.
        Own(EventManager.Instance.AddHandler<ExpeditionObstacleBehaviour.ClearObstacleEvent>(_ => Register()));
        Own(_process.Interrupt);
    }

    /// <summary>Saves the end of a path in the profile, and then walks there. After an interruption, the profile gets the cell that was reached.</summary>
    /// <returns>False if the walk was interrupted.</returns>
    async Task<bool> Walk(Vector2Int[] path, InterruptibleProcess.Token token)
    {
        var start = Destination;
        await SaveDestination(path);
        if (token.interrupted)
        {
            await SetAvatarPosition(start); // The avatar hasn't moved yet.
            return false;
        }
        var reached = await new AvatarWalk(_character, _grid, SceneData, _uninterruptible).Follow(path, token);
        bool hasArrived = !token.interrupted;
        if (IsDestroyed)
            return hasArrived;
        if (hasArrived)
            UpdatePosition();
        else
        {
            await SetAvatarPosition(reached);
            Register();
        }
        return hasArrived;
    }

    /// <summary>Saves the end of a path in the profile. First saves a cell in each new zone on the way: the server unlocks only adjacent zones.</summary>
    async Task SaveDestination(Vector2Int[] path)
    {
        foreach (var cell in path)
        {
            bool isNewZone = ExpeditionScenes.InstanceReadonly.progress[SceneData]?.openZones.Contains(SceneData.GetZoneIndex(cell)) == false;
            if (isNewZone || cell == path[^1])
                await SetAvatarPosition(cell);
        }
    }

    /// <summary>Saves a position of the avatar in the profile. Does nothing once the expedition is over, so walks then end where they began.</summary>
    async Task SetAvatarPosition(Vector2Int cell)
    {
        if (((ExpeditionScene)Scene).ActiveExpedition != null)
            await new ExpeditionScenes.MoveAvatar { scene = SceneData, position = cell };
    }

    /// <summary>Returns the cells on the way to a goal, including the goal. Returns null if no free path leads there.</summary>
    Vector2Int[]? FindPath(Vector2Int goal)
    {
        // After an interruption, the avatar may stand beside the centre of the goal. It must then still walk to the centre.
        if (goal == Destination)
            return [goal];
        // If no free path leads to the goal, this path contains closed cells.
        var path = GridHelper.FindPath(Destination, goal, cell => CanStand(cell) ? 0 : GridHelper.Closed);
        return path.All(CanStand) ? path : null;
    }

    /// <summary>Returns whether the avatar can stand on a cell. The avatar's own cell counts as free.</summary>
    bool CanStand(Vector2Int cell) => _grid[cell].CanMoveAvatar || cell == LastPosition;

    void UpdatePosition()
    {
        _character.Object.WorldPosition = ExpeditionSceneGrid.GetCellCenter(Destination);
        Register();
    }

    /// <summary>Registers the avatar in the grid at its <see cref="Destination"/>, unless another entity is there, such as a bridge.</summary>
    void Register()
    {
        if (LastPosition == Destination)
            return;
        if (LastPosition is { } last && _grid[last].Entity == _character)
            _grid[last].Remove(_character);
        if (_grid[Destination].Entity == null)
            _grid[Destination].Add(_character);
        LastPosition = Destination;
    }

    void OnScenarioChanged(Scenario.Changed change)
    {
        if (change.scenario.HasCharacter(_character.data))
            _character.SetVisible(!change.scenario.IsActive);
    }

    /// <summary>An invisible entity at the clicked point. Messages appear above it, because the avatar may be outside the window.</summary>
    sealed class Spot : EntityBehaviour;
}
