using Corvane.Tests;

namespace Corvane.Bench;

/// <summary>The shared logic as a release build of the game starts it, with no configuration yet.</summary>
static class BenchedLogic
{
    public static async Task<CorvaneSharedLogic> Start()
    {
        SharedStartup.Run(new TestLog());
        var core = new CorvaneSharedLogic(new SharedLogicVersion("1.0", "bench", 1, isRelease: true, isChina: false), TestServices.Instance);
        await core.Configure();
        return core;
    }

    /// <summary>Loads the configuration as the start of the game does.</summary>
    public static Task Load(this CorvaneSharedLogic core, byte[] packFile)
    {
        var pack = GamePack.Open(new MemoryStream(packFile));
        return core.LoadConfigs(pack.Load().Items, pack.ConfigHash, initGlobalData: true);
    }
}
