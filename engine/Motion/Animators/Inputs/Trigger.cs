namespace Engine;

/// <summary>Fires once: used up by the first transition that waits for it.</summary>
public sealed class Trigger(string name) : AnimatorInput(name)
{
    public static implicit operator Condition(Trigger trigger) => new(trigger, value => value != 0);
}
