namespace Engine;

/// <summary>An animator input that is reset by the first transition that uses it.</summary>
public sealed class Trigger(string name) : AnimatorInput(name)
{
    public static implicit operator Condition(Trigger trigger) => new(trigger, value => value != 0);
}
