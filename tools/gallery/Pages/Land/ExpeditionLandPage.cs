namespace Corvane.Gallery;

/// <summary>Shows the lands of two expeditions. Drag to move the view, turn the wheel to zoom, and use the buttons to change the land.</summary>
public sealed class ExpeditionLandPage : Component
{
    /// <summary>The smallest and the largest size of the view, as on expeditions in the game. The size is half the height of the visible area.</summary>
    const float Nearest = 4, Farthest = 12;

    readonly Camera _camera = LandPage.CreateCamera(0, 0, 11);
    readonly SceneObject _land = new("land");
    string _name = "";
    bool _isBuilt, _hasClouds;

    ExpeditionLandPage()
    {
        var buttons = LandPage.CreateButtons(
            ("Other land", () => Show(_name == "upriverLand" ? "returnIsland" : "upriverLand").Forget()),
            ("Tasks done", () => Show(isBuilt: !_isBuilt).Forget()),
            ("Clouds", () => Show(hasClouds: !_hasClouds).Forget()));
        buttons.Object.AddChild(new Hand(this) { Rect = { Anchor = Anchor.Fill, Margins = 0 } }).Object.SiblingIndex = 0;
        Children = [_camera, buttons, _land];
    }

    [Template("Gallery/Land/Upriver")]
    public static async Task<ExpeditionLandPage> Create()
    {
        await SampleGame.StartAsync();
        var page = new ExpeditionLandPage();
        await page.Show("upriverLand");
        page.Look(new(14, 38), 5.5f);
        return page;
    }

    /// <summary>Shows the land of an expedition. Parameters that are null keep their current value.</summary>
    /// <param name="isBuilt">Whether to show the buildings in their final state.</param>
    public async Task Show(string? name = null, bool? isBuilt = null, bool? hasClouds = null)
    {
        (_isBuilt, _hasClouds) = (isBuilt ?? _isBuilt, hasClouds ?? _hasClouds);
        var plan = new ExpeditionPlan(name ?? _name);
        if (name != null && name != _name)
            Look(plan.Entry.ToVector2() + new Vector2(6, 0), _camera.Size);
        _name = name ?? _name;
        var terrain = await ExpeditionTerrain.Create(_name);
        var land = new SceneObject(_name) { Children = [terrain] };
        await Task.WhenAll(
        [
            .. plan.Things.Where(thing => thing.IsLandmark || IsSeen(thing.Squares.ToFloatRect().Center)).Select(thing => Stand(land, thing)),
            .. plan.People.Select(person => (person.Model, At: person.Square + new Vector2(.5f)))
                .Where(person => IsSeen(person.At))
                .Select(person => Stand(land, person.Model, person.At, 20, 1.1f)),
        ]);
        if (_hasClouds)
            await ExpeditionClouds.Create(land, plan, terrain.Reach);
        _land.DestroyChildren();
        _land.AddChild(land);

        bool IsSeen(Vector2 at) => !_hasClouds || !ExpeditionClouds.IsHidden(plan, at);
    }

    /// <summary>Moves the camera.</summary>
    /// <param name="square">The square at the centre of the view.</param>
    /// <param name="size">Half the height of the visible area.</param>
    public void Look(Vector2 square, float size)
    {
        var view = LandPage.CreateCamera(square.X, square.Y, 2 * Math.Clamp(size, Nearest, Farthest));
        (_camera.Object.Position, _camera.Size) = (view.Object.Position, view.Size);
    }

    Task Stand(SceneObject land, ExpeditionPlan.Thing thing)
    {
        var middle = thing.Squares.ToFloatRect().Center;
        if (thing.Built != null)
            return Stand(land, _isBuilt ? thing.Built : thing.View, middle, 0, 1);
        var stance = ObstacleAppearance.At(thing.View, new(thing.Squares.x, thing.Squares.y), thing.IsOneOfAKind);
        return Stand(land, stance.Model, middle, stance.Turn, stance.Size);
    }

    static async Task Stand(SceneObject land, string model, Vector2 at, float turn, float size)
    {
        var thing = await AnimatedModels.Build(model);
        (thing.Position, thing.Angles, thing.Scale) = (FieldSpace.ToWorld(at), new(0, turn, 0), new(size));
        land.AddChild(thing);
        AnimatedModels.StartMovement(thing, land.Children.Count);
    }

    /// <summary>Moves the camera when the pointer is dragged, and zooms when the wheel turns.</summary>
    sealed class Hand(ExpeditionLandPage page) : TouchArea, IPointerDrag, IPointerScroll
    {
        Vector2 Middle => PointAt(App.Window.Size / 2);

        void IPointerDrag.OnPointerDrag(PointerEvent e) => page.Look(Middle + PointAt(e.Position - e.Delta) - PointAt(e.Position), page._camera.Size);

        void IPointerScroll.OnPointerScroll(PointerEvent e) => page.Look(Middle, page._camera.Size * MathF.Pow(.9f, e.Scroll.Y));

        Vector2 PointAt(Vector2 screen)
        {
            var ray = page._camera.ScreenToRay(screen);
            ray.Meets(WorldController.worldPlane, out float distance);
            return FieldSpace.FromWorld(ray.At(distance));
        }
    }
}
