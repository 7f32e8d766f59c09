/*
 * Declares what trade adds to the game as one list of parts: signpost buttons, a bureau component,
 * an automatic screen, and origins that link items or quest triggers to places. Most parts hold
 * functions instead of finished objects, so a button or screen is created when its function is
 * called, and the inventory or bureau data is read at that moment. An origin recognises items by a
 * Gives test on the stack or names a Source, and one of them has only a quest trigger.
 */
using Corvane.Gui.Spending;
using Corvane.Gui.Town;
using Corvane.Gui.Trade;
using Corvane.Shell;
using Corvane.Spending;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Trade;

/// <summary>Registers the order board, the port, the pier of the planes and the architecture bureau.</summary>
public sealed class TradeFeature : Feature
{
    /// <summary>
    /// Each read builds new parts. The two compass origins share a shortage popup and differ by
    /// their Gives tests: silver belongs to the desk, gold to the bureau's tutorial.
    /// </summary>
    public override IEnumerable<IFeaturePart> Parts =>
    [
        new SignpostBoard(100, () => new OrderboardButton()),
        new SignpostBoard(200, () => new CargoportButton()),
        new SignpostBoard(300, () => new BureauOrderButton()),
        new HomeComponent(() => new GameSceneBureau()),
        // Opens only chests with decorations. ShellFeature opens all others.
        new AutoScreen(390, () =>
            Inventory.InstanceReadonly?.ChestsToOpen.Select(pending => pending.chest).OfType<SurpriseDecorChest>().FirstOrDefault() is { } chest
                ? GameSceneBureau.OpenPendingSurpriseDecorChest(chest)
                : null)
        {
            // Without an inventory or a waiting decoration chest, the function above returns null;
            // with several, it takes the first.
            OverScreens = true,
            DuringTutorials = true,
        },
        new TownOrigin<OrderboardEntityBehaviour>(CityBuildingType.Orderboard)
        {
            Gives = stack => stack.IsCurrency(CurrencyType.Money),
            Trigger = Quests.QuestTrigger.OrderCompleted
        },
        new TownOrigin<PortEntityBehaviour>(CityBuildingType.Port) { Source = ItemSource.Cargoport, Trigger = Quests.QuestTrigger.CargoportOrderCompleted },
        new TownOrigin<HydroplanEntityBehaviour>(CityBuildingType.Hydroplan) { Source = ItemSource.Hydroplane },
        new TownOrigin<BureauDeskEntityBehaviour>(CityBuildingType.BureauDesk)
        {
            Gives = stack => ArchitectureBureauData.Instance.silverCompass.Equals(stack.specialItem),
            Shortage = NotEnoughResourcesPopup.ScreenType.NotEnoughCompasses,
            Trigger = Quests.QuestTrigger.BureauOrderCompleted,
        },
        new TownOrigin<ArchitectureBureauEntityBehaviour>(CityBuildingType.ArchitectureBureau) { Trigger = Quests.QuestTrigger.BureauChestOpened },
        new ScreenOrigin(ArchitectureBureauScreen.ShowGoldCompassTutorial)
        {
            Gives = stack => ArchitectureBureauData.Instance.goldCompass.Equals(stack.specialItem),
            Shortage = NotEnoughResourcesPopup.ScreenType.NotEnoughCompasses,
        },
    ];
}
