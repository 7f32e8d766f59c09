namespace Engine;

/// <summary>An animator input that holds a number. Comparing it, as in <c>Speed &gt; 2</c>, creates a <see cref="Condition"/>.</summary>
public sealed class Number(string name) : AnimatorInput(name)
{
    public static Condition operator >(Number number, float limit) => new(number, value => value > limit);
    public static Condition operator <(Number number, float limit) => new(number, value => value < limit);
    public Condition Is(int value) => new(this, number => number == value);
}
