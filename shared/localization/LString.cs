using System.Numerics;

namespace Corvane;

/// <summary>A text that a player may see. It is made when asked for, in the language of that moment.</summary>
public abstract class LString
{
    public abstract override string ToString();

    /// <summary>For rich text: argument values are wrapped in a colour (red, green, blue, alpha) unless it is all zeros.</summary>
    public virtual string ToString(bool markup, Vector4 valueColor) => ToString();
}
