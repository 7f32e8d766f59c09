using System.Globalization;

namespace Corvane;

/// <summary>Starts the shared logic in a process, for the game as well as for tests and tools.</summary>
/// <remarks>
/// Don't serialize anything before <see cref="Run"/> is called. A type that is serialized too early permanently
/// loses its members with abstract types.
/// </remarks>
public static class SharedStartup
{
    static readonly Lock Gate = new();
    static bool s_done;

    /// <summary>Starts the shared logic. Later calls do nothing.</summary>
    /// <param name="logger">The logger to use, or null to keep the current one.</param>
    /// <param name="context">Additions to the start-up scan, or null.</param>
    /// <remarks>
    /// The scan covers only loaded assemblies. The caller must load its own assemblies first, for example by using one of
    /// their types.
    /// </remarks>
    public static void Run(ILogger? logger = null, ReflectionInitializationContext? context = null)
    {
        lock (Gate)
        {
            if (s_done)
                return;
            UseInvariantCulture();
            if (logger != null)
                Logger.InitLogger(logger);
            Serialization.EnableStaticOverrides();
            context ??= new();
            context.attributeHandler += ItemStackExtensions.ReflectionAttributeHandler;
            ReflectionInitialization.Initialize(context);
            s_done = true;
        }
    }

    /// <summary>Makes stored numbers and sorted names independent of the machine's language.</summary>
    static void UseInvariantCulture()
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
    }
}
