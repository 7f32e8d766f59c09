/*
 * Joins the characters to the source on each read, so the result follows the current language;
 * LString's + operators create it.
 */
namespace Corvane;

/// <summary>A text with additional characters before and after it.</summary>
public sealed class LStringDecorated(string? prefix, LString source, string? suffix) : LString
{
    public readonly string? prefix = prefix;
    public readonly string? suffix = suffix;
    public readonly LString source = source;

    public override ILkey? keySource => source.keySource;

    /// <summary>
    /// Extends an existing wrapper instead of nesting: text + '(' + ')' keeps one source with the
    /// suffix "()".
    /// </summary>
    public static LStringDecorated Append(LString text, char character) => text is LStringDecorated decorated
        ? new(decorated.prefix, decorated.source, decorated.suffix + character)
        : new(null, text, character.ToString());

    /// <summary>
    /// The newest character comes first: 'a' + ('b' + text) gives the prefix "ab".
    /// </summary>
    public static LStringDecorated Prepend(LString text, char character) => text is LStringDecorated decorated
        ? new(character + decorated.prefix, decorated.source, decorated.suffix)
        : new(character.ToString(), text, null);

    public override string ToString() => prefix + source + suffix;

    /// <summary>
    /// Prefix and suffix are fixed, so only the source can report changes.
    /// </summary>
    public override void Subscribe(ILStringListener listener) => source.Subscribe(listener);

    public override void Unsubscribe(ILStringListener listener) => source.Unsubscribe(listener);
}
