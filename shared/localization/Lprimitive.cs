namespace Corvane;

/// <summary>A text that is the same in all languages, such as a name or something that a player has typed.</summary>
public sealed class Lprimitive : LString
{
    public string? value;

    public override ILkey? keySource => null;

    public override string ToString() => value!;
}
