namespace Engine;

/// <summary>An animator input that is either on or off.</summary>
public sealed class Flag(string name) : AnimatorInput(name)
{
    public static implicit operator Condition(Flag flag) => new(flag, value => value != 0);
    public static Condition operator !(Flag flag) => new(flag, value => value == 0);
}
