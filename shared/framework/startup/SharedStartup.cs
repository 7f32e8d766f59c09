using System.Globalization;

namespace Corvane;

/// <summary>
/// The one start-up of the shared logic, for the game, the tests, the tools and the bot. Before it has run, an abstract
/// class counts as not serializable, and whoever holds one would lose that member for good.
/// </summary>
public static class SharedStartup
{
    static readonly Lock Gate = new();
    static bool s_done;

    /// <summary>Prepares the process, once; later calls do nothing.</summary>
    /// <param name="logger">None keeps the current one.</param>
    /// <param name="context">What the client adds to the scan.</param>
    /// <remarks>The scan sees only loaded assemblies: the caller touches its own first.</remarks>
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

    /// <summary>Stored numbers and sorted names must not depend on the language of the machine.</summary>
    static void UseInvariantCulture()
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
    }
}
