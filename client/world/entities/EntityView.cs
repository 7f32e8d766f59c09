namespace Corvane.World;

/// <summary>How an entity looks: a model with its tint, its outline and its movements. The entity may replace it at any time.</summary>
public class EntityView : Component
{
    static readonly ShaderValueName Tint = "_Color", SecondaryTint = "_SecondaryColor", BlinkColor = "_BlinkColor", Saturation = "_Saturation";

    /// <summary>What can't stand where it is.</summary>
    static readonly Color RefusedColor = Color.Hex(0xFF9A8A), RefusedOutline = Color.Hex(0xE2574C), FitsOutline = Color.Hex(0xEFFFC4);

    static readonly Color Highlight = Color.Hex(0xFFF3A0);

    readonly RenderGroup _renderers = new();
    readonly BoxCollider _collider = new();
    Tween? _clickAnim, _fadeIn, _blinking;

    /// <param name="model">As the asset store built it.</param>
    public EntityView(SceneObject model)
    {
        Model = model;
        With = [_renderers, _collider];
        Children = [model];
        BringToLife(model);
        UpdateState();
    }

    public SceneObject Model { get; }

    /// <summary>Without what is added later, such as a crop.</summary>
    public Bounds Bounds => _collider.Box;

    /// <summary>The ray meets the model itself. What meets only the box around it may show something behind.</summary>
    public bool IsHit(Ray ray)
    {
        foreach (var part in Model.AllBelow<MeshRenderer>())
            if (part.IsHit(ray))
                return true;
        return false;
    }

    /// <summary>Colours everything.</summary>
    public Color mainColor
    {
        get;
        set
        {
            field = value;
            UpdateMainColor();
        }
    } = Color.White;

    /// <summary>Of a haze before everything. Its alpha counts for nothing; black is no haze.</summary>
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

    /// <summary>Darkened: a part of the town that isn't open.</summary>
    public bool lockedInCity
    {
        get;
        set
        {
            field = value;
            UpdateMainColor();
        }
    }

    /// <summary>Darkened: on land of the farm that isn't open.</summary>
    public bool underVignette
    {
        get;
        set
        {
            field = value;
            UpdateMainColor();
        }
    }

    /// <summary>Darkened: in the mist of an expedition.</summary>
    public bool underCloud
    {
        get;
        set
        {
            field = value;
            UpdateMainColor();
        }
    }

    /// <summary>The water before it shows it upside down.</summary>
    public bool isReflected
    {
        get => _renderers.Layer == LayersUtils.LayerReflected;
        set => _renderers.Layer = value ? LayersUtils.LayerReflected : null;
    }

    /// <summary>1 is full colour, 0 is grey.</summary>
    public float saturation
    {
        get;
        set
        {
            field = value;
            _renderers.Values.Set(Saturation, value);
        }
    } = 1;

    /// <summary>Lights up again and again.</summary>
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
                _blinking = this.Animate(0, .45f, .45f, strength => _renderers.Values.Set(BlinkColor, Highlight.Fade(strength)), Ease.InOutSine).Repeat(backAndForth: true);
        }
    }

    /// <summary>What belongs to the finished building only, such as its garden.</summary>
    SceneObject? disableOnConstruct => FindPart("disableOnConstruct");

    /// <summary>A part of the model, by the name that it was given there. Null when there is none.</summary>
    public SceneObject? FindPart(string name) => Model.GetBelow<ModelParts>(inactive: true)?.Find(name);

    /// <summary>Changes what the shaders of all its parts are told.</summary>
    public void UpdateMaterial(Action<ShaderValues> change) => change(_renderers.Values);

    public void Outline(Color color, float thickness) => _renderers.SetOutline(color, thickness);

    public void ClearOutline() => _renderers.SetOutline(default, 0);

    /// <summary>What it shows has changed, and with it where it can be tapped.</summary>
    public virtual void UpdateState() => _collider.Box = _renderers.Bounds;

    /// <param name="isOnConstruct">It stands within its scaffolding.</param>
    public void UpdateViewOnConstruct(bool isOnConstruct) => disableOnConstruct?.Active = !isOnConstruct;

    /// <summary>While it is being placed: light where it may stand, red elsewhere.</summary>
    public void SetCanPlace(bool fits)
    {
        mainColor = fits ? Color.White : RefusedColor;
        Outline(fits ? FitsOutline : RefusedOutline, 5);
    }

    /// <summary>The player has taken it up, or put it down.</summary>
    public void SetEditing(bool value)
    {
        blink = value;
        if (value)
            return;
        mainColor = Color.White;
        ClearOutline();
    }

    /// <summary>It was tapped.</summary>
    public Task PlayClickAnim()
    {
        // A second tap must not take the pressed shape for the real one, nor one that still grows.
        _clickAnim?.Complete();
        _fadeIn?.Complete();
        _clickAnim = Object.PunchScale(new Vector3(.05f, .09f, .05f), .35f, swings: 3);
        return _clickAnim.Ended;
    }

    /// <summary>Its model does something, and comes to the end of it.</summary>
    /// <returns>False when the model can't do that.</returns>
    public async Task<bool> PlayTrigger(string name)
    {
        if (Model.GetBelow<IAnimation>() is not { } animation || !animation.StateNames.Contains(name))
            return false;
        await animation.PlayAsync(name);
        return true;
    }

    /// <summary>Grows out of the ground.</summary>
    public void FadeIn(float delay = 0)
    {
        _fadeIn?.Complete();
        _clickAnim?.Complete();
        var scale = Object.Scale;
        Object.Scale = scale with { Y = scale.Y * .1f };
        Object.Active = delay <= 0;
        _fadeIn = this.Animate(.1f, 1, .4f, height => Object.Scale = scale with { Y = scale.Y * height }, Ease.OutBack).After(delay).OnStart(() => Object.Active = true);
    }

    /// <summary>Its scaffolding is gone.</summary>
    /// <param name="wasSeen">It stood within: it gives a little jump in place of growing once more.</param>
    public void Appear(bool wasSeen)
    {
        if (wasSeen)
            PlayClickAnim().Forget();
        else
            FadeIn();
    }

    /// <summary>Brings a model to life. Smoke isn't part of the house: no outline runs around it, and no tap meets it.</summary>
    protected static void BringToLife(SceneObject model)
    {
        FBXAnimationController.AddTo(model);
        foreach (var renderer in model.AllBelow<Renderer>(inactive: true))
            if (renderer.Object.Name.StartsWith("smoke"))
                (renderer.IgnoresGroup, renderer.CastsShadow) = (true, false);
    }

    void UpdateMainColor() => _renderers.Values.Set(Tint, mainColor * GlobalContent.instance switch
    {
        { } looks when lockedInCity => looks.lockedCityColor,
        { } looks when underVignette => looks.vignetteColor,
        { } looks when underCloud => looks.expeditionCloudColor,
        _ => Color.White,
    });
}
