/*
 * Leads the player through deleting an order of type DeleteMe. Start passes CanStart as its
 * condition: the tutorial isn't finished, and FindOrder sees such an order outside its cooldown.
 * Steps selects that order, waits until it has left its place, and then points at an order in
 * cooldown.
 */
using Corvane.Gui.Trade;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>Teaches the player to delete an order. For this tutorial, the board contains an order that requires far too much.</summary>
public static class OrderboardDeleteMeTutorial
{
    const float Width = .55f;

    static readonly Lkey text_1_1 = "Who could eat all this?";
    static readonly Lkey text_1_2 = "Mum! This is the cows' shopping list.";
    static readonly Lkey text_2 = "You can take down any order. Click here.";
    static readonly Lkey text_3 = "A new one will hang here soon.";

    public static bool CanStart => !Tutorial.InstanceReadonly.IsFinished(TutorialId.OrderboardDeleteMeOrder) && FindOrder() >= 0;

    static Order?[] Orders => Orderboard.InstanceReadonly.orders;

    public static async Task Start() => await TutorialSystem.StartNow(TutorialId.OrderboardDeleteMeOrder, Steps, when: CanStart);

    static int FindOrder() => Array.FindIndex(Orders, order => order is { type: OrderBoardGeneratorType.DeleteMe, IsCooldown: false });

    static async Task Steps()
    {
        var ted = GlobalConfigs.Instance.characters.ted;
        var screen = await TutorialHelpers.WaitForScreen<OrderBoardScreen>(active: true);
        // Searches again, because the board can change while the screen is opening.
        int index = FindOrder();
        if (index < 0)
            throw new AbortTutorialException("No DeleteMe order type in orderboard");
        screen.Choose(index);
        await TutorialSteps.AnyTap().ShowText(text_1_1, ted, wpart: Width).AddPulsation(screen.RequiredList);
        await TutorialSteps.AnyTap().ShowText(text_1_2, ted, wpart: Width);
        // Compares with the index found above: if the order was at 3 and is deleted, FindOrder
        // returns -1, or another index if a second such order exists.
        await TutorialSteps.Condition(() => FindOrder() != index)
            .AllowUIObject(screen.DeleteButton, pivot: Pivot.middleLeft)
            .ShowText(text_2, ted, wpart: Width)
            .Track("remove order tutorial");
        await TutorialSteps.WaitForAllServerRequests();

        // Without an order in cooldown, the last text is left out. Otherwise a tap ends it, or the
        // end of the cooldown.
        int waiting = Array.FindIndex(Orders, order => order is { IsCooldown: true });
        if (waiting >= 0)
            await TutorialSteps.AnyTap().AddFinishCondition(() => Orders[waiting] is not { IsCooldown: true })
                .ShowText(text_3, ted, wpart: Width).AddArrow(screen.GetAllOrders.ElementAt(waiting), Pivot.middleBottom);
    }
}
