namespace Corvane.World;

/// <summary>The visible part of an entity: a model with its colours, outline and animations. The entity can replace it at any time.</summary>
public class EntityView : Component
{
    static readonly ShaderValueName Tint = "_Color", SecondaryTint = "_SecondaryColor", BlinkColor = "_BlinkColor", Saturation = "_Saturation";

    /// <summary>The colours of an entity that can't be put down at its current position, and the outline of one that can.</summary>
    static readonly Color RefusedColor = Color.Hex(0xFF9A8A), RefusedOutline = Color.Hex(0xE2574C), FitsOutline = Color.Hex(0xEFFFC4);

    static readonly Color Highlight = Color.Hex(0xFFF3A0);

    readonly RenderGroup _renderers = new();
    readonly BoxCollider _collider = new();

    /// <summary>The animation that changes the scale: the bounce after a click, or the growth out of the ground. Only one can run at a time.</summary>
    Tween? _scaling;

    Tween? _blinking;
    Shade _shade;

    /// <param name="model">A new instance of the model, as built by <c>App.Assets</c>.</param>
    public EntityView(SceneObject model)
    {
        Model = model;
        With = [_renderers, _collider];
        Children = [model];
        PrepareAnimations(model);
        UpdateState();
    }

    /// <summary>The reasons for which a view is darkened. Each applies to another kind of entity, so there is never more than one.</summary>
    enum Shade
    {
        None,
        LockedDistrict,
        ClosedLand,
        Clouds,
    }

    public SceneObject Model { get; }

    /// <summary>The box around the model, in the view's space. If objects such as crops are added, call <see cref="UpdateState"/> to include them.</summary>
    public Bounds Bounds => _collider.Box;

    /// <summary>The colour by which the colours of the model are multiplied. White changes nothing.</summary>
    public Color mainColor
    {
        get;
        set
        {
            field = value;
            UpdateMainColor();
        }
    } = Color.White;

    /// <summary>The colour of a haze in front of the model. Its alpha is ignored; black means no haze.</summary>
    public Color secondaryColor
    {
        get;
        set
        {
            field = value;
            if (value == default)
                _renderers.Values.Remove(SecondaryTint);
            else
                _renderers.Values.Set(SecondaryTint, value);
        }
    }

    /// <summary>Whether the view is darkened because its district is still locked.</summary>
    public bool lockedInCity { get => _shade == Shade.LockedDistrict; set => SetShade(Shade.LockedDistrict, value); }

    /// <summary>Whether the view is darkened because its part of the farm's land isn't open yet.</summary>
    public bool underVignette { get => _shade == Shade.ClosedLand; set => SetShade(Shade.ClosedLand, value); }

    /// <summary>Whether the view is darkened because clouds cover this part of an expedition's map.</summary>
    public bool underCloud { get => _shade == Shade.Clouds; set => SetShade(Shade.Clouds, value); }

    /// <summary>Whether the water in front of the object reflects it.</summary>
    public bool isReflected
    {
        get => _renderers.Layer == LayersUtils.LayerReflected;
        set => _renderers.Layer = value ? LayersUtils.LayerReflected : null;
    }

    /// <summary>The saturation of the colours, from 0 (grey) to 1.</summary>
    public float saturation
    {
        get;
        set
        {
            field = value;
            _renderers.Values.Set(Saturation, value);
        }
    } = 1;

    /// <summary>Whether the view lights up repeatedly.</summary>
    public bool blink
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            _blinking?.Kill();
            _renderers.Values.Set(BlinkColor, Highlight.Fade(0));
            if (value)
                _blinking = this.Animate(0, .45f, .45f, strength => _renderers.Values.Set(BlinkColor, Highlight.Fade(strength)), Ease.InOutSine)
                    .Repeat(backAndForth: true);
        }
    }

    /// <summary>The part of the model that is hidden during construction, such as the garden, or null if there is none.</summary>
    SceneObject? disableOnConstruct => FindPart("disableOnConstruct");

    /// <summary>Returns a part of the model by its name, or null if there is none.</summary>
    public SceneObject? FindPart(string name) => Model.GetBelow<ModelParts>(inactive: true)?.Find(name);

    /// <summary>Returns whether a ray hits the model itself. Clicks are first tested against the box around it, which covers more.</summary>
    public bool IsHit(Ray ray)
    {
        foreach (var part in Model.AllBelow<MeshRenderer>())
            if (part.IsHit(ray))
                return true;
        return false;
    }

    /// <summary>Returns whether a ray hits the box around the model.</summary>
    public bool IsBoxHit(Ray ray) => _collider.Hit(ray, out _);

    /// <summary>Changes the shader values that all parts of the view share.</summary>
    public void UpdateMaterial(Action<ShaderValues> change) => change(_renderers.Values);

    public void Outline(Color color, float thickness) => _renderers.SetOutline(color, thickness);

    public void ClearOutline() => _renderers.SetOutline(default, 0);

    /// <summary>Must be called after parts of the view have changed. Updates the area that can be tapped.</summary>
    public virtual void UpdateState() => _collider.Box = _renderers.Bounds;

    /// <param name="isOnConstruct">Whether the building is still inside its scaffolding.</param>
    public void UpdateViewOnConstruct(bool isOnConstruct) => disableOnConstruct?.Active = !isOnConstruct;

    /// <summary>Marks an object that the player is moving: with a light outline if it can be put down at its current position, otherwise in red.</summary>
    public void SetCanPlace(bool fits)
    {
        mainColor = fits ? Color.White : RefusedColor;
        Outline(fits ? FitsOutline : RefusedOutline, 5);
    }

    /// <summary>True makes the view light up repeatedly while the player moves it. False ends it and removes the marks of <see cref="SetCanPlace"/>.</summary>
    public void SetEditing(bool value)
    {
        blink = value;
        if (value)
            return;
        mainColor = Color.White;
        ClearOutline();
    }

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

    void SetShade(Shade shade, bool isShaded)
    {
        _shade = isShaded ? shade : Shade.None;
        UpdateMainColor();
    }

    void UpdateMainColor()
    {
        Color? shade = _shade switch
        {
            Shade.LockedDistrict => GlobalContent.instance?.lockedCityColor,
            Shade.ClosedLand => GlobalContent.instance?.vignetteColor,
            Shade.Clouds => GlobalContent.instance?.expeditionCloudColor,
            _ => null,
        };
        _renderers.Values.Set(Tint, mainColor * (shade ?? Color.White));
    }
}
