using System.Numerics;

namespace Corvane;

/// <summary>
/// A text that a player may see. It is made when asked for, in the language of that moment, so it can be built long
/// before it is shown.
/// </summary>
public abstract class LString
{
    public static readonly LString Empty = new Lprimitive { value = "" };

    /// <summary>The key whose text this one shows, or none.</summary>
    public abstract ILkey? keySource { get; }

    public abstract override string ToString();

    /// <summary>For rich text: argument values are wrapped in a colour (red, green, blue, alpha) unless it is all zeros.</summary>
    public virtual string ToString(bool markup, Vector4 valueColor) => ToString();

    /// <summary>A text that never changes never tells anybody.</summary>
    public virtual void Subscribe(ILStringListener listener)
    {
    }

    public virtual void Unsubscribe(ILStringListener listener)
    {
    }

    /// <summary>Gives new data to the text with values that is in here, if its data are of that type.</summary>
    public virtual void SetData<T>(T data)
    {
    }

    public static explicit operator LString(string? text) => new Lprimitive { value = text };

    public static implicit operator LString(int number) => number == 0 ? Lint.Zero : new Lint(number);

    public static LString operator +(LString text, char character) => LStringDecorated.Append(text, character);

    public static LString operator +(char character, LString text) => LStringDecorated.Prepend(text, character);
}
