namespace Corvane;

/// <summary>Options for everything that the current thread serializes, until disposed. Contexts can't be nested.</summary>
public sealed class SerializeContext : IDisposable
{
    static readonly SerializeContext Default = new();

    [ThreadStatic]
    static SerializeContext? s_current;

    /// <summary>Whether members with empty values (0, false, null) are stored, too.</summary>
    public readonly bool serializeAllField;

    public SerializeContext(bool serializeAllField)
    {
        this.serializeAllField = serializeAllField;
        s_current = this;
    }

    SerializeContext()
    {
    }

    public static SerializeContext Context => s_current ?? Default;

    public void Dispose() => s_current = null;
}
