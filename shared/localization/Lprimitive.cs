namespace Corvane;

/// <summary>The same text in every language: names, and texts that somebody typed.</summary>
public sealed class Lprimitive : LString
{
    public string? value;

    public override ILkey? keySource => null;

    public override string ToString() => value!;
}
