namespace Corvane;

/// <summary>A key of the locale tables.</summary>
public interface ILkey
{
    string? key { get; set; }

    /// <summary>The author's own wording.</summary>
    string? debugValue { get; set; }

    /// <summary>The key's text is to be made from the place where it is declared.</summary>
    bool generate { get; }
}
