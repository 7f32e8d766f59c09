using System.Runtime.CompilerServices;

namespace Corvane.Tests;

/// <summary>Starts the shared logic with the game's content before the first test runs.</summary>
static class TestStartup
{
    [ModuleInitializer]
    internal static void Run()
    {
        SharedStartup.Run(new TestLog());
        var core = new CorvaneSharedLogic(new SharedLogicVersion("1.0", "test", pipelineId: 1, isRelease: false, isChina: false), TestServices.Instance)
        {
            AllowsCheats = () => true
        };
        core.Configure().GetAwaiter().GetResult();
        core.LoadConfigs(TestContent.Read(), "test", initGlobalData: true).GetAwaiter().GetResult();
        core.InitContext().GetAwaiter().GetResult();
    }
}
