namespace Corvane;

/// <summary>The look of an entity. It can be replaced while the entity lives.</summary>
public sealed class EntityView : Component
{
    static readonly Color White = Color.White;

    static readonly ShaderValueName Tint = "_Color";

    readonly RenderGroup _renderers = new();
    readonly BoxCollider _collider = new();

    /// <param name="model">As the asset store built it.</param>
    public EntityView(SceneObject model)
    {
        With = [_renderers, _collider];
        Children = [model];
        _collider.Box = _renderers.Bounds;
    }

    /// <summary>Without what is added later, such as a crop.</summary>
    public Bounds Bounds => _collider.Box;

    public void Outline(bool shown) => _renderers.SetOutline(Color.White, shown ? 4 : 0);

    /// <summary>While it is being placed: green where it may stand, red elsewhere.</summary>
    public void SetCanPlace(bool fits)
    {
        _renderers.Values.Set(Tint, fits ? Color.White : Color.Hex(0xFF9A8A));
        _renderers.SetOutline(fits ? Color.Hex(0x97D463) : Color.Hex(0xE2574C), 5);
    }

    public void PlayClickAnim() => Object.PunchScale(new Vector3(.05f, .09f, .05f), .35f, swings: 3);

    /// <summary>Plays a movement of the model for as long as the view lives. Models without it stand still.</summary>
    public void PlayMovement(string model, string movement)
    {
        if (App.Assets.Find<Model>(model)?.Clip(movement) is { } clip)
            Children[0].GetOrAdd<ClipPlayer>().Add(clip);
    }
}
