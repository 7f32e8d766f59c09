namespace Corvane;

/// <summary>The farm by the river, with the town behind it.</summary>
public sealed class HomeScene : Component
{
    public const string LandModel = "land";

    /// <summary>The branch of the land's model that holds its water.</summary>
    const string Water = "land/water";

    IWorldTool? _tool;
    readonly Hit[] _hits = new Hit[10];

    public GameScenePlayerMap PlayerMap { get; } = new();
    public GameScenePlayerCity PlayerCity { get; } = new();

    /// <summary>For what stands over entities.</summary>
    public Canvas UI { get; } = WorldUIHolder.CreateCanvas();

    public RectF ViewArea => new(LandData.Instance.viewArea.x, LandData.Instance.viewArea.y, LandData.Instance.viewArea.width, LandData.Instance.viewArea.height);

    public LandData.CameraSizes CameraSizes => LandData.Instance.camera;

    /// <summary>The middle of the first farm area.</summary>
    public Vector2 CameraStartPosition
    {
        get
        {
            var area = GlobalConfigs.Instance.homeScene.expansions[GlobalConfigs.Instance.cameraStartExpansionId].rect;
            return new(area.x + area.width / 2f, area.y + area.height / 2f);
        }
    }

    /// <summary>Builds the land and all that the player has on it.</summary>
    public async Task LoadScene()
    {
        Object.Scene!.Add(UI);
        Object.AddChild(PlayerMap);
        Object.AddChild(PlayerCity);
        await Task.WhenAll(LoadLand(), PlayerMap.LoadScene(), PlayerCity.LoadScene(), Object.AddChild(new GameSceneMovables()).LoadScene());
    }

    protected override void OnStart() => PlayMusic().Forget();

    async Task PlayMusic()
    {
        var tune = await App.Assets.LoadAsync<SoundClip>("tune-farm");
        if (!IsDestroyed)
            App.Sound.Play(tune, new() { Group = SoundMixers.Music, Loops = true, FadeIn = 3, Spatial = 0, At = Object });
    }

    /// <summary>Who owns a press on the world: the tool, if there is one, or else what lies under the pointer.</summary>
    public IGestureControl? Tap(Vector2 point) =>
        _tool != null ? _tool.Tap(point) : RaycastTap(point) is { } handler ? new GameSceneTapHandler(handler) : null;

    /// <summary>Installs a tool in place of the one before; none removes it.</summary>
    public void StartWorldTool(IWorldTool? tool)
    {
        var before = _tool;
        _tool = tool;
        before?.StopTool();
    }

    /// <summary>Removes the tool, unless another one has taken its place.</summary>
    public void StopWorldTool(IWorldTool tool)
    {
        if (_tool == tool)
            StartWorldTool(null);
    }

    public IDefaultTapHandler? RaycastTap(Vector2 point)
    {
        IDefaultTapHandler? best = null;
        foreach (var hit in Raycast(point))
            if (hit.Object.GetAbove<IDefaultTapHandler>() is { } found and not ILockable { Locked: true } && (best == null || found.TapPriority > best.TapPriority))
                best = found;
        // Between high crops one sees the field behind them.
        if (best == null)
            return PlayerMap.GetExpansion(WorldController.Instance!.ScreenToFieldPos(point));
        return best is FarmEntityBehaviour && PlayerMap.GetEntity(WorldController.Instance!.ScreenToFieldPos(point)) is FarmEntityBehaviour field ? field : best;
    }

    /// <summary>What lies under a point of the screen, nearest first. Valid until the next call.</summary>
    public ReadOnlySpan<Hit> Raycast(Vector2 point) =>
        _hits.AsSpan(0, App.Picking.Raycast(WorldController.Instance!.ScreenToRay(point), _hits));

    async Task LoadLand()
    {
        var land = await App.Assets.BuildAsync(LandModel);
        var water = Own(new Material(Shader.Water));
        water.SetKeyword("FOAM", true);
        land.Find(Water)!.Get<MeshRenderer>()!.Material = water;
        Object.AddChild(land);
    }
}
