using BenchmarkDotNet.Attributes;
using Corvane.Gui.Shell;
using Corvane.Modules;
using Corvane.Network;
using Corvane.Shell;
using Engine.Testing;

namespace Corvane.Bench;

/// <summary>
/// The main screen with a season, a town week and offers. All that follows the wallet there takes 0.5 ms at most for a
/// change: the difference between the two frames.
/// </summary>
[Config(typeof(NothingDrawn)), MemoryDiagnoser]
public class HudFrame
{
    readonly string _folder = Directory.CreateTempSubdirectory("hud").FullName;
    TestApp _app = null!;
    FakeStack? _other;

    [GlobalSetup]
    public void Open()
    {
        Initialization.Init(_folder);
        LocalServerControllerBinding.DataFolder = _folder;
        _app = TestApp.Start(new() { WindowSize = new(1920, 1080), TemplateAssemblies = [typeof(Initialization).Assembly] });
        _app.Await(Initialization.StartGame());
        _app.Await(new Grow().WaitForServerApprove());
        _app.Await(Initialization.RestartGame());
        _app.Advance(5);
        // The season that has begun by now is known, too.
        _app.Await(new Grow().WaitForServerApprove());
        _app.Await(Corvane.Gui.ScreenController.Instance.CloseAllScreens());
        _app.Advance(5);
        if (!SeasonPass.InstanceReadonly.IsActive || MainScreen.Instance is not { active: true })
            throw new InvalidOperationException("Something is missing on the main screen, or lies over it.");
    }

    [GlobalCleanup]
    public void Close()
    {
        _app.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Benchmark(Baseline = true)]
    public void QuietFrame() => _app.Frames();

    /// <summary>Coins and diamonds show another number each time.</summary>
    [Benchmark]
    public void FrameWithAnotherWallet()
    {
        if (_other == null)
            _other = new FakeStack(ItemStack.Money(1), ItemStack.Cash(1)).Fake();
        else
        {
            _other.Dispose();
            _other = null;
        }
        Inventory.InstanceReadonly.NotifyChanges();
        _app.Frames();
    }

    sealed class Grow : Module<Inventory>.Request
    {
        protected override void Process(Inventory wallet)
        {
            wallet.level = 20;
            foreach (var id in Enum.GetValues<TutorialId>().Skip(1))
                Tutorial.Instance.tutorials[id] = (int)TutorialState.Completed;
        }
    }
}
