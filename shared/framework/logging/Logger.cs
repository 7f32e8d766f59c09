namespace Corvane;

/// <summary>The logger of the shared logic.</summary>
public static class Logger
{
    public static ILogger Current { get; set; } = new ConsoleLoggerStub();

    public static void InitLogger(ILogger logger) => Current = logger;
}
