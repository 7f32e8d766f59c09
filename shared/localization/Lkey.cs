namespace Corvane;

/// <summary>A text of the locale tables: <c>static readonly Lkey ok = "Ok";</c> gets its key from its place in the code.</summary>
public class Lkey : LString, ILkey
{
    public string? key { get; set; }

    public string? placeholder;

    string? ILkey.debugValue
    {
        get => placeholder;
        set => placeholder = value;
    }

    bool ILkey.generate => key == null;

    /// <summary>There is no text behind it.</summary>
    public bool EmptyKey => string.IsNullOrEmpty(key);

    public static implicit operator Lkey(string placeholder) => new() { placeholder = placeholder };

    public override string ToString() => placeholder ?? "";
}
