using System.Numerics;

namespace Corvane;

/// <summary>A text for players. It is translated each time it is read, so it always appears in the current language.</summary>
public abstract class LString
{
    public static readonly LString Empty = new Lprimitive { value = "" };

    /// <summary>The key of the text, or null if the text has none.</summary>
    public abstract ILkey? keySource { get; }

    public abstract override string ToString();

    /// <summary>Returns the text as rich text.</summary>
    /// <param name="markup">Whether the text may contain tags.</param>
    /// <param name="valueColor">
    /// The colour for inserted values: red, green, blue and alpha from 0 to 1. If all are 0, values get no colour of
    /// their own.
    /// </param>
    public virtual string ToString(bool markup, Vector4 valueColor) => ToString();

    /// <summary>Adds a listener for changes of the text, except for changes of the language. For those, use <see cref="Locale.Subscribe"/>.</summary>
    public virtual void Subscribe(ILStringListener listener)
    {
    }

    public virtual void Unsubscribe(ILStringListener listener)
    {
    }

    /// <summary>Sets new values for the text's placeholders. Does nothing if the text needs values of another type.</summary>
    public virtual void SetData<T>(T data)
    {
    }

    public static explicit operator LString(string? text) => new Lprimitive { value = text };

    public static implicit operator LString(int number) => number == 0 ? Lint.Zero : new Lint(number);

    public static LString operator +(LString text, char character) => LStringDecorated.Append(text, character);

    public static LString operator +(char character, LString text) => LStringDecorated.Prepend(text, character);
}
