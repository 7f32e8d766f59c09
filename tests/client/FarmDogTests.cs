/*
 * Plays the dog's story as one long test, in which later stages need the state that earlier ones
 * left. Restarts with a time span take the game past the unlock and building timers, and clicks on
 * the sign or the dog lead on from there. The static properties look things up again on each
 * access, because a restart replaces the scene and its entities.
 */
using Corvane.Kit;
using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>The dog, from the first paw prints to its own house.</summary>
public sealed class FarmDogTests : IDisposable
{
    readonly StartedGame _game = new();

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
        // The timer ends one full unlock time from now. So no dog may appear after this restart,
        // which adds no time, but the next one adds exactly that span.
        _game.RestartLater(Duration.Zero, wallet => wallet.level = 9, quests: quests => quests.completed[paws] = Timestamp.Now, dog: dog => dog.endTime = Timestamp.Now + FarmDogData.Instance.dogUnlockTime);
        Assert.Null(Entity);

        _game.RestartLater(FarmDogData.Instance.dogUnlockTime);
        App.Advance(2);
        ClickSign();
        _game.SkipScene();
        App.Until(() => Top is FarmDogNameScreen);
        App.Advance(1);
        var naming = (FarmDogNameScreen)Top;
        naming.NameInputField.text = "bone hunter";
        App.Click(naming.OkButton.Rect);
        App.Advance(3);
        // The name was typed in lower case, so this also checks that both words get a capital.
        Assert.Equal("Bone Hunter", Dog.DogName);

        // It has brought something, and nothing else can be tapped until that is taken.
        int money = Inventory.InstanceReadonly.money, cash = Inventory.InstanceReadonly.cash;
        ClickDog();
        _game.SkipScene();
        App.Until(() => Top is FarmDogTeaserScreen);
        Assert.True(Dog.dailyClaimed);
        // Compares the sums, so the gift may be in either currency.
        Assert.True(Inventory.InstanceReadonly.money + Inventory.InstanceReadonly.cash > money + cash);
        App.Advance(1);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(1);
        ClickDog();
        App.Advance(2);

        // Merry at first, then sad, and then it dreams of a bone.
        App.Click(new Vector2(640, 560));
        App.Advance(1);
        _game.Pass(Duration.Seconds(91));
        _game.Pass(Duration.Seconds(91));
        App.Advance(1);
        Assert.True(Entity!.ui.Get<FarmDogEntityTooltip>()!.DreamStateActive);

        _game.RestartLater(FarmDogData.Instance.doghouseBuildTime);
        App.Advance(2);
        ClickSign();
        _game.SkipScene();
        Assert.True(Dog.BuiltDefaultDoghouse);
        Assert.NotNull(Doghouse.View);
        // The second click claims the reward, after which the sign must be gone.
        ClickSign();
        App.Advance(2);
        Assert.True(Dog.claimedDoghouseReward);
        Assert.Null(Doghouse.ui.Get<FarmDogUnlockTooltip>());
    }

    /// <summary>
    /// Throws if the doghouse has no sign, so a call also checks that there is one.
    /// </summary>
    void ClickSign() => App.Click(Doghouse.ui.Get<FarmDogUnlockTooltip>()!.Object.GetBelow<Pin>()!.Rect);

    /// <summary>
    /// Aims slightly above the dog's position, which is read at the moment of the click.
    /// </summary>
    void ClickDog() => App.Click(WorldController.Instance!.WorldToScreenPos(Entity!.Object.WorldPosition + new Vector3(0, .1f, 0)));
}
