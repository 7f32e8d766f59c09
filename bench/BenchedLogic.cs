using Corvane.Tests;

namespace Corvane.Bench;

/// <summary>Starts the shared logic like a release build of the game, but without any configuration.</summary>
static class BenchedLogic
{
    public static async Task<CorvaneSharedLogic> Start()
    {
        SharedStartup.Run(new TestLog());
        var core = new CorvaneSharedLogic(new SharedLogicVersion("1.0", "bench", 1, isRelease: true, isChina: false), TestServices.Instance);
        await core.Configure();
        return core;
    }

    /// <summary>Loads the configuration in the same way as the game does when it starts.</summary>
    public static Task Load(this CorvaneSharedLogic core, byte[] packFile)
    {
        var pack = GamePack.Open(new MemoryStream(packFile));
        return core.LoadConfigs(pack.Load().Items, pack.ConfigHash, initGlobalData: true);
    }
}
