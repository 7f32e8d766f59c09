/*
 * Hangs one particle emitter on the loaded animal model, then lets each animation change switch it
 * on or off.
 */
namespace Corvane.Farm;

/// <summary>A hen in a pen. It scratches up straw while it is hungry.</summary>
public sealed class ChickenSlotView(string[] animalVariations) : AnimalSlotView(animalVariations)
{
    readonly Particles _particle = new()
    {
        Look = new()
        {
            PerSecond = 7,
            Life = (.5f, .9f),
            Speed = (.8f, 1.3f),
            Spread = 40,
            Size = (.05f, .1f),
            Area = new(.3f, 0, .3f),
            Gravity = new(0, -3, 0),
            Colors = Color.Hex(0xC98A3C),
        },
    };

    /// <summary>
    /// Any state other than the default deactivates the emitter's whole object.
    /// </summary>
    protected override void AnimationChanged(AnimationState state) => _particle.Object.Active = state == AnimationState.@default;

    /// <summary>
    /// As a child of the model, the emitter moves and turns with it.
    /// </summary>
    protected override void OnLoaded(SceneObject variant) => variant.AddChild(_particle);
}
