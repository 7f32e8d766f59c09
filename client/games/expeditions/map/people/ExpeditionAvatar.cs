using Corvane.Gui.World;
using Corvane.Modules;
using Corvane.Story;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Games;

/// <summary>The player's traveller. They walk where the player wants them, and the profile hears of it first.</summary>
public sealed class ExpeditionAvatar : WorldComponent<ExpeditionAvatar>
{
    /// <summary>How much faster than in the town they walk: nobody wants to wait for them. And how fast their legs move for it.</summary>
    const float Haste = 5.7f, Pace = 7.4f;

    static readonly Lkey NoWay = "Something is in the way.", NoGround = "There is no path here.", Clouds = "Nobody has been there yet. Clear the way first.";

    readonly InterruptibleProcess _process = new();
    readonly Spot _spot = new();
    ExpeditionSceneGrid _grid = null!;
    CharacterBehaviour _character = null!;
    Task<bool>? _currentMove;

    /// <summary>They neither vanish, nor work on something.</summary>
    bool _canInterruptMove = true;

    /// <summary>Where they are registered in the grid.</summary>
    public Vector2Int? LastPosition { get; private set; }

    /// <summary>In the world.</summary>
    public Vector3 AvatarPosition => _character.Object.WorldPosition;

    ExpeditionSceneData SceneData => ((ExpeditionScene)Scene).SceneData;

    /// <summary>Where the profile has them.</summary>
    Vector2Int StoredPosition => ExpeditionScenes.InstanceReadonly.GetAvatarPosition(SceneData);

    /// <summary>The player has tapped the ground: they go there, or it says there why not.</summary>
    public void MoveTo(Vector3 point)
    {
        var cell = ExpeditionSceneGrid.GetWorldToCellPosition(point);
        if (CanStand(cell) && FindPath(cell) != null)
            MoveTo(cell).Forget();
        else
        {
            _spot.Object.WorldPosition = point;
            SimpleBubble.Refuse(_spot, _grid[cell] switch
            {
                { HasClouds: true } => Clouds,
                var ground when !ground.HasFlag(ExpeditionSceneGrid.Flags.Passable) => NoGround,
                _ => NoWay,
            });
        }
    }

    /// <returns>They are there, or no way leads there at all: then they do what they have to do from afar.</returns>
    public async Task<bool> MoveTo(Vector2Int cell)
    {
        if (cell == StoredPosition)
            return _currentMove == null || await _currentMove;
        if (!CanStand(cell) || !TryInterruptMove())
            return false;
        var token = _process.New();
        // They stop somewhere on the way, and go on from there.
        if (_currentMove is { } before)
            await before;
        if (token.interrupted)
            return false;
        try
        {
            _currentMove = Walk(cell, token);
            return await _currentMove;
        }
        finally
        {
            _currentMove = null;
            _canInterruptMove = true;
        }
    }

    /// <summary>Stops them where they are.</summary>
    /// <returns>False when they are busy.</returns>
    public bool TryInterruptMove()
    {
        if (!_canInterruptMove)
            return false;
        if (_currentMove != null)
        {
            _process.New();
            _character.Alive()?.InterruptMove();
        }
        return true;
    }

    /// <summary>They turn to something and work on it.</summary>
    public Tween PlayDemolishAnim(ExpeditionObstacleBehaviour obstacle)
    {
        const float TurnTime = .3f;
        _canInterruptMove = false;
        var way = obstacle.Object.WorldPosition - AvatarPosition;
        var sequence = new Sequence(this);
        sequence.Append(_character.Object.TurnTo(Rotation.Look(way with { Y = 0 }), TurnTime));
        sequence.Call(() => _character.PlayAnim(CharacterAnimType.Rummage, 1));
        sequence.Delay(obstacle.Data.demolishTime);
        return sequence.OnEnd(_ =>
        {
            _canInterruptMove = true;
            _character.Alive()?.PlayAnim(CharacterAnimType.Idle);
        });
    }

    /// <summary>Brings them into the middle of the view at once.</summary>
    public void FocusCamera() => WorldController.Instance!.CameraController.SetCameraPosition(AvatarPosition);

    protected override async Task OnLoadScene()
    {
        _grid = (await ExpeditionSceneGrid.GetAsync(this, Scene))!;
        var movables = (await GameSceneMovables.GetAsync(this, Scene))!;
        _character = (await movables.SpawnEntity<CharacterBehaviour>(((ExpeditionScene)Scene).ExpeditionData!.avatarCharacter!))!;
        // Taps go through them to what lies behind.
        foreach (var collider in _character.Object.AllBelow<Collider>(inactive: true).ToArray())
            collider.Enabled = false;
        Object.AddChild(_spot);
        await _spot.Spawn(Scene);
        await ExpeditionPlayerMap.GetAsync(this, Scene);
        UpdatePosition();
        Own(EventManager.Instance.AddHandler<Scenario.Changed>(OnScenarioChanged));
        Own(EventManager.Instance.AddHandler<ExpeditionObstacleBehaviour.ClearObstacleEvent>(_ => Register()));
        Own(() => _process.New());
    }

    async Task<bool> Walk(Vector2Int goal, InterruptibleProcess.Token token)
    {
        var from = StoredPosition;
        if (FindPath(goal) is not { } path)
            return true;
        // Whoever was stopped beside a cell still has a step to go.
        if (path.Length == 0)
            path = [goal];
        var segments = GetSegments(path);
        if (segments.Count == 0)
            return true;
        await TellWay(path, goal);
        if (token.interrupted)
        {
            await SetAvatarPosition(from);
            return false;
        }
        _canInterruptMove = segments.Count == 1;
        for (int i = 0; i < segments.Count; i++)
        {
            int reached = await Follow(segments[i], comes: i > 0, goes: i + 1 < segments.Count);
            if (!token.interrupted)
                continue;
            if (!IsDestroyed)
            {
                await SetAvatarPosition(ExpeditionSceneGrid.GetWorldToCellPosition(segments[i][reached]));
                Register();
            }
            return false;
        }
        if (!IsDestroyed)
            UpdatePosition();
        return true;
    }

    /// <returns>The last point that was passed.</returns>
    async Task<int> Follow(Vector3[] way, bool comes, bool goes)
    {
        int reached = 0;
        float duration = Utils.GetMoveDuration(way, _character.Speed * Haste);
        var options = new MovableEntityBehaviour.MovePathOptions { pathType = PathKind.CatmullRom, OnWaypointCallback = point => reached = point };
        if (comes)
            options.joinTweens.Add(_character.PlayFadeAnim(fadeOut: false));
        if (goes)
            options.joinTweens.Add(_character.PlayFadeAnim(fadeOut: true, MathF.Max(duration - MovableEntityBehaviour.FADE_DURATION, 0)));
        var moving = _character.MovePath(way, duration, options);
        _character.PlayAnim(CharacterAnimType.Walk, _character.Speed * Pace);
        await moving;
        return reached;
    }

    /// <summary>The profile opens the map zone by zone, each from one beside it.</summary>
    async Task TellWay(Vector2Int[] path, Vector2Int goal)
    {
        int last = SceneData.GetZoneIndex(StoredPosition);
        foreach (var cell in path)
        {
            int zone = SceneData.GetZoneIndex(cell);
            if (zone == last)
                continue;
            last = zone;
            if (cell != goal && ExpeditionScenes.InstanceReadonly.progress[SceneData]?.openZones.Contains(zone) == false)
                await SetAvatarPosition(cell);
        }
        await SetAvatarPosition(goal);
    }

    /// <summary>Once the journey is over, nobody wants to know.</summary>
    async Task SetAvatarPosition(Vector2Int cell)
    {
        if (((ExpeditionScene)Scene).ActiveExpedition != null)
            await new ExpeditionScenes.MoveAvatar { scene = SceneData, position = cell };
    }

    /// <returns>Null when no way leads there.</returns>
    Vector2Int[]? FindPath(Vector2Int goal)
    {
        var path = GridHelper.FindPath(StoredPosition, goal, cell => CanStand(cell) ? 0 : GridHelper.Closed);
        return path.All(CanStand) ? path : null;
    }

    /// <summary>Nobody is in their own way.</summary>
    bool CanStand(Vector2Int cell) => _grid[cell].CanMoveAvatar || cell == LastPosition;

    /// <summary>What they walk without vanishing: they do so at gates, and in the middle of a long way.</summary>
    List<Vector3[]> GetSegments(Vector2Int[] path)
    {
        if (path.Length <= SceneData.maxPathCellsSize)
            return GetSegments(path, [AvatarPosition]);
        int rest = SceneData.afterTeleportCells;
        return [.. GetSegments(path[..(rest - 1)], []).Take(1), .. GetSegments(path[^rest..], []).Take(1)];
    }

    List<Vector3[]> GetSegments(Vector2Int[] cells, List<Vector3> current)
    {
        var segments = new List<Vector3[]>();
        // On a gate itself they begin and end as anywhere.
        int first = Array.FindIndex(cells, IsOpenGround), last = Array.FindLastIndex(cells, IsOpenGround);
        foreach (var (i, cell) in cells.Index())
            if (i <= first || i >= last || IsOpenGround(cell))
                current.Add(ExpeditionSceneGrid.GetCellCenter(cell));
            else if (current.Count > 0)
            {
                segments.Add([.. current]);
                current.Clear();
            }
        if (current.Count > 0)
            segments.Add([.. current]);
        return segments;
    }

    bool IsOpenGround(Vector2Int cell) => !_grid[cell].HasFlag(ExpeditionSceneGrid.Flags.Gate);

    void UpdatePosition()
    {
        _character.Object.WorldPosition = ExpeditionSceneGrid.GetCellCenter(StoredPosition);
        Register();
    }

    /// <remarks>Bridges and stairs keep their cells, whoever stands there.</remarks>
    void Register()
    {
        if (LastPosition == StoredPosition)
            return;
        if (LastPosition is { } last && _grid[last].Entity == _character)
            _grid[last].Remove(_character);
        if (_grid[StoredPosition].Entity == null)
            _grid[StoredPosition].Add(_character);
        LastPosition = StoredPosition;
    }

    void OnScenarioChanged(Scenario.Changed change)
    {
        if (change.scenario.HasCharacter(_character.data))
            _character.SetVisible(!change.scenario.IsActive);
    }

    /// <summary>Where the player has tapped. The traveller may be out of sight.</summary>
    sealed class Spot : EntityBehaviour;
}
