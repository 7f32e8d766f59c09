using Corvane.World;

namespace Corvane.Farm;

/// <summary>How the ground of an area of the farm looks before it is open: in the shade, lighter and with a sign where it can be bought, and full of tools while it is cleared.</summary>
/// <remarks>It stands in the middle of its area.</remarks>
sealed class ExpansionView : Component
{
    /// <summary>Seconds in which the tools come down, from a height in units of the world, and in which the shade changes.</summary>
    const float FallTime = .3f, FallHeight = 3, ShadeTime = .6f;

    static readonly Shader Shade = new("Expansion", """
        #pragma blend multiply
        #pragma depth read
        uniform vec4 _Shade;

        vec4 Paint(Point p)
        {
            return _Shade;
        }
        """);

    static readonly ShaderValueName ShadeColor = "_Shade";

    static readonly Color Far = new(.84f, .86f, .8f), Near = new(.93f, .94f, .87f);

    readonly ExpansionData _area;
    readonly MeshRenderer _expansionVignette = new() { CastsShadow = false };
    Color _vignetteColor = Far;
    EntityView? _expansionTable, _expansionProcess;
    SceneObject? _expansionLight;
    Look? _look;

    public ExpansionView(ExpansionData area)
    {
        _area = area;
        _expansionVignette.Mesh = Own(CreateGround(area.rect.ToFloatRect().Size / 2));
        _expansionVignette.Material = Own(new Material(Shade));
        _expansionVignette.Values.Set(ShadeColor, Far);
        Children = [_expansionVignette];
    }

    public enum Look
    {
        /// <summary>Other land lies before it, or a building stands on it that is offered in its place.</summary>
        Shaded,
        ForSale,

        /// <summary>It is being made ready around its building.</summary>
        Bare,

        /// <summary>Tools lie about.</summary>
        Clearing,

        /// <summary>Nobody works there any more: it waits for the player.</summary>
        Cleared,
    }

    /// <param name="look">What it looks like from now on.</param>
    /// <param name="spawn">The scene loads, and nobody has seen another look.</param>
    public void Show(Look look, bool spawn)
    {
        if (look == _look)
            return;
        _look = look;
        ShowVignetteView(look switch { Look.Shaded => Far, Look.ForSale => Near, _ => Color.White }, spawn);
        if (look == Look.ForSale)
        {
            ShowTableView().Forget();
            ShowLightView().Forget();
        }
        else
        {
            _expansionTable.DestroyObject();
            _expansionLight?.Destroy();
        }
        if (look >= Look.Clearing)
            ShowProcessView(spawn).Forget();
    }

    /// <summary>It was tapped.</summary>
    public Task PlayClickAnim() => (_expansionProcess.Alive() ?? _expansionTable.Alive())?.PlayClickAnim() ?? Task.CompletedTask;

    /// <summary>The land is open: the tools go, with balloons. Ends when nothing is left.</summary>
    public async Task ShowFinalView()
    {
        _expansionTable.DestroyObject();
        var site = _expansionProcess.Alive()?.Object ?? Object.AddChild(new SceneObject("final"));
        await site.Add(new ContructFinishView()).Hide();
        this.DestroyObject();
    }

    /// <summary>A little above the ground, so that it isn't lost in the grass.</summary>
    static Mesh CreateGround(Vector2 half)
    {
        static Vector3 Corner(float x, float y) => FieldSpace.ToWorld(new(x, y)) + new Vector3(0, .015f, 0);
        var mesh = new Mesh("Expansion");
        mesh.SetPositions([Corner(-half.X, -half.Y), Corner(half.X, -half.Y), Corner(half.X, half.Y), Corner(-half.X, half.Y)]);
        mesh.SetTriangles([0, 1, 2, 0, 2, 3]);
        mesh.ComputeNormals();
        return mesh;
    }

    void ShowVignetteView(Color color, bool spawn)
    {
        var from = _vignetteColor;
        _expansionVignette.Animate(0, 1, spawn ? 0 : ShadeTime, way => _expansionVignette.Values.Set(ShadeColor, _vignetteColor = Color.Lerp(from, color, way)));
    }

    /// <summary>Each area keeps its sign from game to game.</summary>
    async Task ShowTableView()
    {
        if (GlobalContent.instance?.expansionTables is not { Length: > 0 } signs)
            return;
        int place = _area.rect.x / _area.rect.width + _area.rect.y / _area.rect.height;
        var sign = await Build(signs[(place % signs.Length + signs.Length) % signs.Length], () => _look == Look.ForSale);
        if (sign == null)
            return;
        _expansionTable = sign;
        sign.FadeIn();
    }

    async Task ShowLightView()
    {
        if (GlobalContent.instance?.expansionLight is { } template && await BuildModel(template, () => _look == Look.ForSale) is { } light)
            _expansionLight = Object.AddChild(light);
    }

    async Task ShowProcessView(bool spawn)
    {
        if (_expansionProcess == null && GlobalContent.instance?.expansionProcess is { } template && await Build(template, () => _look >= Look.Clearing) is { } site)
        {
            _expansionProcess = site;
            if (!spawn)
                site.Animate(FallHeight, 0, FallTime, height => site.Object.Position = new(0, height, 0), Ease.InQuad);
        }
        _expansionProcess.Alive()?.Model.PlayAnim(_look == Look.Cleared ? "wait" : "work");
    }

    /// <returns>Null when it is no longer wanted.</returns>
    async Task<EntityView?> Build(AssetReferenceGameObject template, Func<bool> isWanted) =>
        await BuildModel(template, isWanted) is { } model ? Object.AddChild(new EntityView(model)) : null;

    /// <inheritdoc cref="Build"/>
    async Task<SceneObject?> BuildModel(AssetReferenceGameObject template, Func<bool> isWanted)
    {
        var model = await App.Assets.BuildAsync(template.guid);
        if (!IsDestroyed && isWanted())
            return model;
        model.Destroy();
        return null;
    }
}
