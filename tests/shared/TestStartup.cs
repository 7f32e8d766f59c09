using System.Runtime.CompilerServices;
using Corvane.Client.Tests;

namespace Corvane.Tests;

/// <summary>Sets the clock to a fixed day and starts the shared logic with the game's content, before the first test runs.</summary>
static class TestStartup
{
    [ModuleInitializer]
    internal static void Run()
    {
        GameTime.Clock = new TestCalendar(TestCalendar.ToFirstDay);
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
