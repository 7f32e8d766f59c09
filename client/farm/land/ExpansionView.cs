using Corvane.World;

namespace Corvane.Farm;

/// <summary>Shows the state of closed land: dark, for sale with a sign, or being cleared, with tools such as a saw on it.</summary>
/// <remarks>This object must be at the centre of the land.</remarks>
sealed class ExpansionView : Component
{
    static readonly Shader Shade = new("Expansion", """
        #pragma blend multiply
        #pragma depth read
        uniform vec4 _Shade;
        vec4 Paint(Point p) { return _Shade; }
        """);

    readonly ExpansionData _area;

    /// <summary>A rectangle on the ground that darkens the land until the player buys it.</summary>
    readonly MeshRenderer _expansionVignette = new() { CastsShadow = false };

    /// <summary>Interrupts the loading of models when the look changes.</summary>
    readonly InterruptibleProcess _changes = new();

    /// <summary>The colour of <see cref="_expansionVignette"/>, by which the land's own colours are multiplied. Null before the first look.</summary>
    Color? _shade;

    /// <summary>The sign (a board without text) and the sunlight on land that is for sale.</summary>
    EntityView? _expansionTable;
    SceneObject? _expansionLight;

    /// <summary>The tools that clear the land, such as a saw. They stay until the land is open.</summary>
    EntityView? _expansionProcess;

    /// <summary>The current look, or null before the first call of <see cref="Show"/>.</summary>
    Look? _look;

    public ExpansionView(ExpansionData area)
    {
        _area = area;
        _expansionVignette.Mesh = Own(CreateGround(area.rect.ToFloatRect().Size));
        _expansionVignette.Material = Own(new Material(Shade));
        Children = [_expansionVignette];
    }

    /// <summary>What closed land looks like, usually in this order: dark, for sale with a sign, with working tools, and with tools that have stopped.</summary>
    /// <remarks>Land with a building has neither sign nor tools. It is <see cref="Shaded"/> until the player buys it, and then <see cref="Bare"/>.</remarks>
    public enum Look { Shaded, ForSale, Clearing, Cleared, Bare }

    /// <summary>Shows another state of the land. The first time, tools appear without animation, because the scene is still loading.</summary>
    public void Show(Look look)
    {
        if (look == _look)
            return;
        bool isFirst = _look == null;
        ShowVignetteView(look);
        _look = look;
        var change = _changes.New();
        if (look == Look.ForSale)
        {
            ShowTableView(change).Forget();
            ShowLightView(change).Forget();
        }
        else
        {
            _expansionTable.DestroyObject();
            _expansionLight?.Destroy();
        }
        if (look is Look.Clearing or Look.Cleared)
            ShowProcessView(change, isFirst).Forget();
    }

    /// <summary>Makes the clearing tools or the sign on the land bounce, to confirm a click.</summary>
    public Task PlayClickAnim() => (_expansionProcess.Alive() ?? _expansionTable.Alive())?.PlayClickAnim() ?? Task.CompletedTask;

    /// <summary>Shows that the land is open now: balloons rise, and the clearing tools sink into the ground. Destroys this object at the end.</summary>
    public async Task ShowFinalView()
    {
        // Land that needs no clearing has its sign until now.
        _expansionTable.DestroyObject();
        // The balloons also rise from land that has no tools.
        var site = _expansionProcess.Alive()?.Object ?? Object.AddChild(new SceneObject("final"));
        await site.Add(new ContructFinishView()).Hide();
        this.DestroyObject();
    }

    /// <summary>Creates a rectangle around this object. It is slightly above the ground, which would otherwise hide it.</summary>
    static Mesh CreateGround(Vector2 size)
    {
        Vector3 Corner(int x, int y) => FieldSpace.ToWorld(new Vector2(x, y) * size / 2) + new Vector3(0, .015f, 0);
        var mesh = new Mesh("Expansion");
        mesh.SetPositions([Corner(-1, -1), Corner(1, -1), Corner(1, 1), Corner(-1, 1)]);
        mesh.SetTriangles([0, 1, 2, 0, 2, 3]);
        return mesh;
    }

    /// <summary>Changes the brightness of the land to that of a look.</summary>
    void ShowVignetteView(Look look)
    {
        Color after = look switch { Look.Shaded => new(.84f, .86f, .8f), Look.ForSale => new(.93f, .94f, .87f), _ => Color.White };
        var before = _shade ?? after;
        _expansionVignette.Animate(0, 1, .6f, progress =>
        {
            _shade = Color.Lerp(before, after, progress);
            _expansionVignette.Values.Set("_Shade", _shade.Value);
        });
    }

    /// <summary>Shows the sign of land that is for sale. The land's position determines the model, so that the same land always has the same sign.</summary>
    async Task ShowTableView(InterruptibleProcess.Token change)
    {
        var signs = GlobalContent.instance!.expansionTables;
        int column = _area.rect.x / _area.rect.width, row = _area.rect.y / _area.rect.height;
        var model = await Build(signs[(int)MathUtils.Mod(column + row, signs.Length)], change);
        if (model == null)
            return;
        _expansionTable = Object.AddChild(new EntityView(model));
        _expansionTable.FadeIn();
    }

    async Task ShowLightView(InterruptibleProcess.Token change)
    {
        var light = await Build(GlobalContent.instance!.expansionLight!, change);
        if (light != null)
            _expansionLight = Object.AddChild(light);
    }

    /// <summary>Shows the tools that clear the land. They fall onto it from above, and stop when it is cleared.</summary>
    async Task ShowProcessView(InterruptibleProcess.Token change, bool isFirst)
    {
        if (_expansionProcess == null)
        {
            var model = await Build(GlobalContent.instance!.expansionProcess!, change);
            if (model == null)
                return;
            var tools = _expansionProcess = Object.AddChild(new EntityView(model));
            if (!isFirst)
                tools.Animate(3, 0, .3f, height => tools.Object.Position = new(0, height, 0), Ease.InQuad);
        }
        _expansionProcess.Alive()?.Model.PlayAnim(_look == Look.Cleared ? "wait" : "work");
    }

    /// <summary>Builds a model. Returns null if the look has changed again before the model has loaded.</summary>
    async Task<SceneObject?> Build(AssetReferenceGameObject template, InterruptibleProcess.Token change)
    {
        var model = await App.Assets.BuildAsync(template.guid);
        if (!IsDestroyed && !change.interrupted)
            return model;
        model.Destroy();
        return null;
    }
}
