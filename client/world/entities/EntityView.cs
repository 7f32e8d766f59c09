namespace Corvane.World;

/// <summary>The visible part of an entity: a model with its colours, outline and animations. The entity can replace it at any time.</summary>
/// <remarks>This part contains the model and the area that can be clicked. Others contain the colours with the outline, and the animations.</remarks>
public partial class EntityView : Component
{
    /// <summary>Everything that the view draws. The group also sets the colours and the outline.</summary>
    readonly RenderGroup _renderers = new();

    readonly BoxCollider _collider = new();

    /// <param name="model">A new instance of the model, as built by <c>App.Assets</c>.</param>
    public EntityView(SceneObject model)
    {
        Model = model;
        With = [_renderers, _collider];
        Children = [model];
        PrepareModel(model);
        _collider.Box = _renderers.Bounds;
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

    /// <summary>The part of a town building that is hidden during construction, such as the garden, or null.</summary>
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

    /// <summary>Prepares a new model: adds an animation controller if it has animations, and excludes its smoke from outlines, taps and shadows.</summary>
    protected static void PrepareModel(SceneObject model)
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
