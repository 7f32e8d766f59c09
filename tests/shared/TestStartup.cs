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
        core.LoadConfigs(Content(), "test", initGlobalData: true).GetAwaiter().GetResult();
        core.InitContext().GetAwaiter().GetResult();
    }

    static List<GameItemBase> Content()
    {
        var items = ContentFiles.Read(out _).Items;
        // The tile puzzle has no content yet, but the map of all items asks for its rewards.
        if (!items.OfType<BlastData>().Any())
            items.Add(new BlastData { itemId = (ItemId)1 });
        return items;
    }
}
