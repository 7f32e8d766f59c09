using Corvane.World;

namespace Corvane.Farm;

/// <summary>Shows the state of closed land: dark, for sale with a sign, or being cleared, with tools such as a saw on it.</summary>
/// <remarks>This object must be at the centre of the land.</remarks>
sealed class ExpansionView : Component
{
    /// <summary>The duration and the height of the fall with which the clearing tools appear, and the duration of changes in brightness.</summary>
    /// <remarks>Times are in seconds, the height is in world units.</remarks>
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
        /// <summary>The land is dark and has no sign. Either the player can't buy it yet, or the sign is above a building on the land.</summary>
        Shaded,
        ForSale,

        /// <summary>The land is being cleared, but shows no tools, because a building stands on it.</summary>
        Bare,

        /// <summary>Animated tools show that the land is being cleared.</summary>
        Clearing,

        /// <summary>The land is cleared, and the tools have stopped. A click opens the land.</summary>
        Cleared,
    }

    /// <summary>Shows another state of the land. The first one appears without animation, because the scene is still loading.</summary>
    public void Show(Look look)
    {
        if (look == _look)
            return;
        bool spawn = _look == null;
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

    /// <summary>Makes the clearing tools or the sign on the land bounce, to confirm a click.</summary>
    public Task PlayClickAnim() => (_expansionProcess.Alive() ?? _expansionTable.Alive())?.PlayClickAnim() ?? Task.CompletedTask;

    /// <summary>Shows that the land is open now: the clearing tools disappear, and balloons rise. Destroys this component at the end.</summary>
    public async Task ShowFinalView()
    {
        _expansionTable.DestroyObject();
        var site = _expansionProcess.Alive()?.Object ?? Object.AddChild(new SceneObject("final"));
        await site.Add(new ContructFinishView()).Hide();
        this.DestroyObject();
    }

    /// <summary>Creates the rectangle that darkens the land. It is slightly above the ground, which would otherwise hide it.</summary>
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
        _expansionVignette.Animate(0, 1, spawn ? 0 : ShadeTime, progress =>
            _expansionVignette.Values.Set(ShadeColor, _vignetteColor = Color.Lerp(from, color, progress)));
    }

    /// <summary>Shows the sign of land that is for sale. The land's position determines the model, so that the same land always has the same sign.</summary>
    async Task ShowTableView()
    {
        if (GlobalContent.instance?.expansionTables is not { Length: > 0 } signs)
            return;
        int index = _area.rect.x / _area.rect.width + _area.rect.y / _area.rect.height;
        var sign = await Build(signs[(index % signs.Length + signs.Length) % signs.Length], () => _look == Look.ForSale);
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
        if (_expansionProcess == null
            && GlobalContent.instance?.expansionProcess is { } template
            && await Build(template, () => _look >= Look.Clearing) is { } site)
        {
            _expansionProcess = site;
            if (!spawn)
                site.Animate(FallHeight, 0, FallTime, height => site.Object.Position = new(0, height, 0), Ease.InQuad);
        }
        _expansionProcess.Alive()?.Model.PlayAnim(_look == Look.Cleared ? "wait" : "work");
    }

    /// <returns>Null if the model is no longer needed.</returns>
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
