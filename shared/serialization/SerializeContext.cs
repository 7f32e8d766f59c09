namespace Corvane;

/// <summary>Options for everything that this thread writes, until disposed. An outer one doesn't come back then.</summary>
public sealed class SerializeContext : IDisposable
{
    static readonly SerializeContext Default = new();

    [ThreadStatic]
    static SerializeContext? s_current;

    /// <summary>Members are written even where they hold nothing: 0, false, null.</summary>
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
