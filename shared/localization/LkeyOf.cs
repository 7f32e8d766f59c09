namespace Corvane;

/// <summary>A text with values in it: <c>static readonly Lkey&lt;int&gt; level = "Level [level]";</c>, shown as <c>level[5]</c>.</summary>
public class Lkey<T>(string? placeholder) : ILkey
{
    public string? key { get; set; }

    string? ILkey.debugValue
    {
        get => placeholder;
        set => placeholder = value;
    }

    bool ILkey.generate => key == null;

    public LString this[T data] => (Lkey)(placeholder ?? "");

    public static implicit operator Lkey<T>(string placeholder) => new(placeholder);
}
