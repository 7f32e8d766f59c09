using Corvane.Gui.Trade;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>Explains that orders also bring lamp oil during a tale. The tale's actions cost lamp oil.</summary>
public static class TalesOrderboardTutorial
{
    static readonly Lkey text_1 = "During a tale, orders bring lamp oil, too. The tale runs on it.";

    /// <summary>Whether the player has seen the first tutorial about tales but not this one, and an order brings lamp oil.</summary>
    public static bool CanStart => TalesOpenTutorial.Completed && !Tutorial.InstanceReadonly.IsFinished(TutorialId.TalesOrderboardTutorial)
        && Orderboard.InstanceReadonly.orders.Any(order => order is { IsCooldown: false } && Tales.InstanceReadonly.GetReward(order).exists);

    public static async Task Start() => await TutorialSystem.StartNow(TutorialId.TalesOrderboardTutorial, Steps, when: CanStart);

    static async Task Steps()
    {
        var screen = await TutorialHelpers.WaitForScreen<OrderBoardScreen>(active: true);
        // As long as the player needs lamp oil, all orders bring some.
        screen.Choose(Array.FindIndex(Orderboard.InstanceReadonly.orders, order => order is { IsCooldown: false }));
        if (screen.GetTaleAwardView() is not { } lampOil)
            throw new AbortTutorialException("No tale award in orderboard");
        await TutorialSteps.AnyTap()
            .ShowText(text_1, GlobalConfigs.Instance.characters.ted, Pivot.topLeft, wpart: .55f)
            .AddArrow(lampOil.Object, Pivot.middleLeft)
            .Track("tale reward tutorial");
        await TutorialSystem.CompleteTutorial(TutorialId.TalesOrderboardTutorial);
    }
}
