namespace Corvane.Gallery;

/// <summary>A text that exists only in the gallery, in each of its languages.</summary>
public sealed class SampleText(string english, string russian, string japanese) : LString
{
    public override ILkey? keySource => null;

    public override string ToString() => Locale.current?.isoCode2Chars switch
    {
        "ru" => russian,
        "ja" => japanese,
        _ => english,
    };
}
