namespace Corvane.World;

/// <summary>The visible part of an entity: a model with its colours, outline and animations. The entity can replace it at any time.</summary>
/// <remarks>This part contains the model and its animations, the other one its colours and outline.</remarks>
public partial class EntityView : Component
{
    readonly RenderGroup _renderers = new();
    readonly BoxCollider _collider = new();

    /// <summary>The animation that changes the scale: the bounce after a click, or the growth out of the ground. Only one can run at a time.</summary>
    Tween? _scaling;

    /// <param name="model">A new instance of the model, as built by <c>App.Assets</c>.</param>
    public EntityView(SceneObject model)
    {
        Model = model;
        With = [_renderers, _collider];
        Children = [model];
        PrepareAnimations(model);
        UpdateState();
    }

    public SceneObject Model { get; }

    /// <summary>The box around the model, in the view's space. If objects such as crops are added, call <see cref="UpdateState"/> to include them.</summary>
    public Bounds Bounds => _collider.Box;

    /// <summary>Whether the water in front of the object reflects it.</summary>
    public bool isReflected
    {
        get => _renderers.Layer == LayersUtils.LayerReflected;
        set => _renderers.Layer = value ? LayersUtils.LayerReflected : null;
    }

    /// <summary>The part of the model that is hidden during construction, such as the garden, or null if there is none.</summary>
    SceneObject? disableOnConstruct => FindPart("disableOnConstruct");

    public SceneObject? FindPart(string name) => Model.GetBelow<ModelParts>(inactive: true)?.Find(name);

    /// <summary>Returns whether a ray hits the model itself. Clicks are first tested against the box around it, which covers more.</summary>
    public bool IsHit(Ray ray)
    {
        foreach (var part in Model.AllBelow<MeshRenderer>())
            if (part.IsHit(ray))
                return true;
        return false;
    }

    public bool IsBoxHit(Ray ray) => _collider.Hit(ray, out _);

    /// <summary>Changes the shader values that all parts of the view share.</summary>
    public void UpdateMaterial(Action<ShaderValues> change) => change(_renderers.Values);

    /// <summary>Must be called after parts of the view have changed. Updates the area that can be tapped.</summary>
    public virtual void UpdateState() => _collider.Box = _renderers.Bounds;

    /// <param name="isOnConstruct">Whether the building is still inside its scaffolding.</param>
    public void UpdateViewOnConstruct(bool isOnConstruct) => disableOnConstruct?.Active = !isOnConstruct;

    /// <summary>Plays the short bounce that confirms a tap.</summary>
    public Task PlayClickAnim()
    {
        // The previous animation ends first. Otherwise, this one would return to the scale of that moment instead of the real one.
        _scaling?.Complete();
        _scaling = Object.PunchScale(new Vector3(.05f, .09f, .05f), .35f, swings: 3);
        return _scaling.Ended;
    }

    /// <summary>Plays an animation of the model and completes when it ends.</summary>
    /// <returns>False if the model has no state with this name.</returns>
    public async Task<bool> PlayTrigger(string name)
    {
        if (Model.GetBelow<IAnimation>() is not { } animation || !animation.StateNames.Contains(name))
            return false;
        await animation.PlayAsync(name);
        return true;
    }

    /// <summary>Animates the object growing out of the ground, after a delay in seconds.</summary>
    public void FadeIn(float delay = 0)
    {
        _scaling?.Complete();
        var scale = Object.Scale;
        Object.Scale = scale with { Y = scale.Y * .1f };
        Object.Active = delay <= 0;
        _scaling = this.Animate(.1f, 1, .4f, height => Object.Scale = scale with { Y = scale.Y * height }, Ease.OutBack)
            .After(delay)
            .OnStart(() => Object.Active = true);
    }

    /// <summary>Shows a building whose scaffolding was removed.</summary>
    /// <param name="wasSeen">Whether the building was already visible inside the scaffolding. If so, it only bounces instead of growing.</param>
    public void Appear(bool wasSeen)
    {
        if (wasSeen)
            PlayClickAnim().Forget();
        else
            FadeIn();
    }

    /// <summary>Prepares a new model: adds an animation controller if it has animations, and excludes its smoke from outlines, taps and shadows.</summary>
    /// <remarks>The parts of a model that are smoke have names that begin with "smoke".</remarks>
    protected static void PrepareAnimations(SceneObject model)
    {
        FBXAnimationController.AddTo(model);
        foreach (var renderer in model.AllBelow<Renderer>(inactive: true))
            if (renderer.Object.Name.StartsWith("smoke"))
            {
                renderer.IgnoresGroup = true;
                renderer.CastsShadow = false;
            }
    }
}
