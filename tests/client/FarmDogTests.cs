using Corvane.Kit;
using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>The dog, from the first paw prints to its own house.</summary>
public sealed class FarmDogTests : IDisposable
{
    readonly StartedGame _game = new(draws: true);

    TestApp App => _game.App;

    static UIScreen Top => ScreenController.Instance.Peek()!;
    static FarmDog Dog => FarmDog.InstanceReadonly;
    static HomeScene Scene => WorldController.Instance!.Home!;
    static FarmDoghouseEntityBehaviour Doghouse => Scene.PlayerCity.GetSlot<FarmDoghouseEntityBehaviour>()!;
    static FarmDogEntityBehaviour? Entity => (FarmDogEntityBehaviour?)GameSceneMovables.Get()!.GetEntity(FarmDogData.Instance.dogEntityData);

    public void Dispose() => _game.Dispose();

    [Fact]
    public void TheDogComesGetsANameAndAHouse()
    {
        Assert.Null(Doghouse.View);
        Assert.Null(Doghouse.ui.Get<FarmDogUnlockTooltip>());

        var paws = FarmDogData.Instance.dogRequiredQuest!;
        _game.RestartLater(Duration.Zero, wallet => wallet.level = 9, quests: quests => quests.completed[paws] = Timestamp.Now, dog: dog => dog.endTime = Timestamp.Now + FarmDogData.Instance.dogUnlockTime);
        Look("1-waiting");
        Assert.Null(Entity);

        _game.RestartLater(FarmDogData.Instance.dogUnlockTime);
        App.Advance(2);
        Look("2-ready");
        ClickSign();
        App.Until(() => Top is FarmDogNameScreen);
        App.Advance(1);
        Look("3-name");
        var naming = (FarmDogNameScreen)Top;
        naming.NameInputField.text = "bone hunter";
        App.Click(naming.OkButton.Rect);
        App.Until(() => Top is FarmDogTeaserScreen);
        App.Advance(1);
        Look("4-doghouse");
        Assert.Equal("Bone Hunter", Dog.DogName);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(1);
        Look("5-present");

        int money = Inventory.InstanceReadonly.money, cash = Inventory.InstanceReadonly.cash;
        ClickDog();
        App.Advance(3);
        Assert.True(Dog.dailyClaimed);
        Assert.True(Inventory.InstanceReadonly.money + Inventory.InstanceReadonly.cash > money + cash);
        ClickDog();
        App.Advance(2);
        Look("6-tomorrow");

        _game.RestartLater(FarmDogData.Instance.doghouseBuildTime);
        App.Advance(2);
        ClickSign();
        App.Advance(2);
        Assert.True(Dog.BuiltDefaultDoghouse);
        Assert.NotNull(Doghouse.View);
        Look("7-house");
        ClickSign();
        App.Advance(2);
        Assert.True(Dog.claimedDoghouseReward);
        Assert.Null(Doghouse.ui.Get<FarmDogUnlockTooltip>());
        Look("8-home");
    }

    void ClickSign() => App.Click(Doghouse.ui.Get<FarmDogUnlockTooltip>()!.Object.GetBelow<Pin>()!.Rect);

    void ClickDog() => App.Click(WorldController.Instance!.WorldToScreenPos(Entity!.Object.WorldPosition + new Vector3(0, .1f, 0)));

    void Look(string name) => Console.WriteLine(App.Save(App.Screenshot(), "dog-" + name));
}
