using System.Runtime.CompilerServices;

namespace Corvane.Tests;

/// <summary>Starts the shared logic with the game's own content before the first test, as the game does.</summary>
static class TestStartup
{
    [ModuleInitializer]
    internal static void Run()
    {
        SharedStartup.Run(new TestLog());
        var core = new CorvaneSharedLogic(new SharedLogicVersion("1.0", "test", pipelineId: 1, isRelease: false, isChina: false), TestServices.Instance);
        core.Configure().GetAwaiter().GetResult();
<<<<<<< HEAD
        core.LoadConfigs(TestContent.Read(), "test", initGlobalData: true).GetAwaiter().GetResult();
=======
        core.LoadConfigs(ContentFiles.Set.Items, "test", initGlobalData: true).GetAwaiter().GetResult();
>>>>>>> 8b59315 (The content build checks the game records and makes the pack that the game loads)
        core.InitContext().GetAwaiter().GetResult();
    }
}
