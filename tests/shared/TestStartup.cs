using System.Runtime.CompilerServices;

namespace Corvane.Tests;

/// <summary>Starts the shared logic before the first test, as the game does.</summary>
static class TestStartup
{
    [ModuleInitializer]
    internal static void Run() => SharedStartup.Run(new TestLog());
}
