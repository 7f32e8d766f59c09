using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>What developers change in a running game. Client and server must still agree afterwards.</summary>
public sealed class CheatPanelTests : IDisposable
{
    readonly StartedGame _game = new(prepare: Prepare) { Ending = () => AppVersion.App.IsCheats = false };

    TestApp App => _game.App;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void TheWholePlayerCanBeChanged()
    {
        App.ClickPanel("Console");
        int district = PlayerCity.InstanceReadonly.lastDistrict;
        App.ClickPanel("Unlock next district");
        App.Until(() => PlayerCity.InstanceReadonly.lastDistrict == district + 1);
        App.ClickPanel("1h");
        App.Until(() => Status.InstanceReadonly.timeDiff == Duration.Hours(1));
        Assert.True(Status.InstanceReadonly.cheater);
    }

    [Fact]
    public void ThingsComeOutOfAWindowOfAllThereIs()
    {
        App.ClickPanel("Console");
        App.ClickPanel("Drop Items");
        App.Advance(.2f);
        Assert.True(ScreenController.Instance.Locked);
        int things = Inventory.InstanceReadonly.items.Count;
        App.ClickPanel("Drop");
        App.Until(() => Inventory.InstanceReadonly.items.Count > things || Status.InstanceReadonly.cheater);
        App.ClickPanel("Close");
        Assert.False(ScreenController.Instance.Locked);
    }

    [Fact]
    public void AFarmIsPutAsideUnderANameThatCanBeAFile()
    {
        Snapshot.Create("before the fair");
        var snapshot = Assert.Single(Snapshot.GetAll());
        Assert.Equal("before the fair", snapshot.name);
        Assert.DoesNotContain(ProfileConfig.DefaultDeviceId, snapshot.filePath);
        Assert.Throws<ArgumentException>(() => Snapshot.Create("../elsewhere"));
        Snapshot.RemoveAll();
        Assert.Empty(Snapshot.GetAll());
    }

    static void Prepare() => AppVersion.App.IsCheats = true;
}
