namespace Corvane;

/// <summary>Puts the East Asian font of the current language first, each time the language changes.</summary>
public sealed class FontPreference : ILStringListener
{
    public static readonly FontPreference Instance = new();

    public void LstringChange() => Fonts.Prefer(Locale.current!.isoCode2Chars);
}
