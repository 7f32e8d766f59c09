namespace Corvane;

/// <summary>A localized text with its key.</summary>
public interface ILkey
{
    string? key { get; set; }

    /// <summary>The original wording in the code, as a hint for translators.</summary>
    string? debugValue { get; set; }

    /// <summary>Whether the start-up scan generates the key from the names of the class and the field.</summary>
    bool generate { get; }
}
