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
    readonly MeshRenderer _shade = new() { CastsShadow = false };
    Color _shadeColor = Far;
    EntityView? _sign, _site;
    Look? _look;

    public ExpansionView(ExpansionData area)
    {
        _area = area;
        _shade.Mesh = Own(CreateGround(area.rect.ToFloatRect().Size / 2));
        _shade.Material = Own(new Material(Shade));
        _shade.Values.Set(ShadeColor, Far);
        Children = [_shade];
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
    /// <param name="atOnce">The scene loads, and nobody has seen another look.</param>
    public void Show(Look look, bool atOnce)
    {
        if (look == _look)
            return;
        _look = look;
        SetShade(look switch { Look.Shaded => Far, Look.ForSale => Near, _ => Color.White }, atOnce);
        if (look == Look.ForSale)
            ShowSign().Forget();
        else
            _sign.DestroyObject();
        if (look >= Look.Clearing)
            ShowSite(atOnce).Forget();
    }

    /// <summary>It was tapped.</summary>
    public Task PlayClickAnim() => (_site.Alive() ?? _sign.Alive())?.PlayClickAnim() ?? Task.CompletedTask;

    /// <summary>The land is open: the tools go, with balloons. Ends when nothing is left.</summary>
    public async Task Finish()
    {
        _sign.DestroyObject();
        var site = _site.Alive()?.Object ?? new SceneObject("final");
        // The balloons fly on when the rest has gone.
        Object.Parent!.AddChild(site);
        await site.Add(new ContructFinishView()).Hide();
        site.Destroy();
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

    void SetShade(Color color, bool atOnce)
    {
        var from = _shadeColor;
        _shade.Animate(0, 1, atOnce ? 0 : ShadeTime, way => _shade.Values.Set(ShadeColor, _shadeColor = Color.Lerp(from, color, way)));
    }

    /// <summary>Each area keeps its sign from game to game.</summary>
    async Task ShowSign()
    {
        if (GlobalContent.instance?.expansionTables is not { Length: > 0 } signs)
            return;
        int place = _area.rect.x / _area.rect.width + _area.rect.y / _area.rect.height;
        var sign = await Build(signs[(place % signs.Length + signs.Length) % signs.Length], () => _look == Look.ForSale);
        if (sign == null)
            return;
        _sign = sign;
        sign.FadeIn();
    }

    async Task ShowSite(bool atOnce)
    {
        if (_site == null && GlobalContent.instance?.expansionProcess is { } template && await Build(template, () => _look >= Look.Clearing) is { } site)
        {
            _site = site;
            if (!atOnce)
                site.Animate(FallHeight, 0, FallTime, height => site.Object.Position = new(0, height, 0), Ease.InQuad);
        }
        _site.Alive()?.Model.PlayAnim(_look == Look.Cleared ? "wait" : "work");
    }

    /// <returns>Null when it is no longer wanted.</returns>
    async Task<EntityView?> Build(AssetReferenceGameObject template, Func<bool> isWanted)
    {
        var model = await App.Assets.BuildAsync(template.guid);
        if (!IsDestroyed && isWanted())
            return Object.AddChild(new EntityView(model));
        model.Destroy();
        return null;
    }
}
