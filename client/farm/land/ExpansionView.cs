using Corvane.World;

namespace Corvane.Farm;

/// <summary>Shows the state of closed land: dark, for sale with a sign, or being cleared, with tools such as a saw on it.</summary>
/// <remarks>This object must be at the centre of the land.</remarks>
sealed class ExpansionView : Component
{
    /// <summary>The colours by which the land's own colours are multiplied, depending on whether the player can buy the land.</summary>
    static readonly Color Dark = new(.84f, .86f, .8f), Dim = new(.93f, .94f, .87f);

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

    readonly ExpansionData _area;
    readonly MeshRenderer _expansionVignette = new() { CastsShadow = false };
    Color _shadeColor = Dark;

    /// <summary>The sign on land that is for sale, and the tools that clear the land.</summary>
    EntityView? _expansionTable, _expansionProcess;
    SceneObject? _expansionLight;

    /// <summary>The current look, or null before the first call of <see cref="Show"/>.</summary>
    Look? _look;

    public ExpansionView(ExpansionData area)
    {
        _area = area;
        _expansionVignette.Mesh = Own(CreateGround(area.rect.ToFloatRect().Size / 2));
        _expansionVignette.Material = Own(new Material(Shade));
        _expansionVignette.Values.Set(ShadeColor, _shadeColor);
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

    bool HasTools => _look is Look.Clearing or Look.Cleared;

    /// <summary>Shows another state of the land. The first one appears without animation, because the scene is still loading.</summary>
    public void Show(Look look)
    {
        if (look == _look)
            return;
        bool isFirst = _look == null;
        _look = look;
        ShowVignetteView(look switch { Look.Shaded => Dark, Look.ForSale => Dim, _ => Color.White }, isFirst);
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
        if (HasTools)
            ShowProcessView(isFirst).Forget();
    }

    /// <summary>Makes the clearing tools or the sign on the land bounce, to confirm a click.</summary>
    public Task PlayClickAnim() => (_expansionProcess.Alive() ?? _expansionTable.Alive())?.PlayClickAnim() ?? Task.CompletedTask;

    /// <summary>Shows that the land is open now: the clearing tools disappear, and balloons rise. Destroys this component at the end.</summary>
    public async Task ShowFinalView()
    {
        _expansionTable.DestroyObject();
        // The balloons also rise from land that has no tools.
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
        return mesh;
    }

    /// <summary>Changes the brightness of the land.</summary>
    void ShowVignetteView(Color color, bool isFirst)
    {
        var from = _shadeColor;
        _expansionVignette.Animate(0, 1, isFirst ? 0 : .6f, progress =>
        {
            _shadeColor = Color.Lerp(from, color, progress);
            _expansionVignette.Values.Set(ShadeColor, _shadeColor);
        });
    }

    /// <summary>Shows the sign of land that is for sale. The land's position determines the model, so that the same land always has the same sign.</summary>
    async Task ShowTableView()
    {
        var signs = GlobalContent.instance!.expansionTables;
        int index = _area.rect.x / _area.rect.width + _area.rect.y / _area.rect.height;
        if (await Build(signs[(int)MathUtils.Mod(index, signs.Length)], () => _look == Look.ForSale) is not { } model)
            return;
        _expansionTable = Object.AddChild(new EntityView(model));
        _expansionTable.FadeIn();
    }

    /// <summary>Shows sunlight on land that is for sale.</summary>
    async Task ShowLightView()
    {
        if (await Build(GlobalContent.instance!.expansionLight!, () => _look == Look.ForSale) is { } light)
            _expansionLight = Object.AddChild(light);
    }

    /// <summary>Shows the tools that clear the land. They fall onto it from above, and stop when it is cleared.</summary>
    async Task ShowProcessView(bool isFirst)
    {
        if (_expansionProcess == null && await Build(GlobalContent.instance!.expansionProcess!, () => HasTools) is { } model)
        {
            var tools = _expansionProcess = Object.AddChild(new EntityView(model));
            if (!isFirst)
                tools.Animate(3, 0, .3f, height => tools.Object.Position = new(0, height, 0), Ease.InQuad);
        }
        _expansionProcess.Alive()?.Model.PlayAnim(_look == Look.Cleared ? "wait" : "work");
    }

    /// <summary>Builds a model. Returns null if it is no longer wanted when it has loaded.</summary>
    async Task<SceneObject?> Build(AssetReferenceGameObject template, Func<bool> isWanted)
    {
        var model = await App.Assets.BuildAsync(template.guid);
        if (!IsDestroyed && isWanted())
            return model;
        model.Destroy();
        return null;
    }
}
