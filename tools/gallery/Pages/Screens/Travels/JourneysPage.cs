using Corvane.Gui.Games;

namespace Corvane.Gallery;

/// <summary>Shows the screens and signs of expeditions. Their land has its own page.</summary>
public sealed class JourneysPage : GamePage
{
    [Template("Gallery/Screens: Travels/Journeys")]
    public static async Task<JourneysPage> Create()
    {
        await SampleGame.StartAsync();
        return new();
    }

    protected override void Fill()
    {
        var upriver = GameData.All<ExpeditionData>().Single(data => data.name == "upriver");
        var sandwiches = (ENodeNeedResources)upriver[(FileId)42]!;
        var (goods, energy) = (sandwiches.steps[0].resources, sandwiches.steps[0].rewards.First());
        Add("Screens", Line(
            Open("The bag", () => ScreenController.Screen<ExpeditionInventoryScreen>().Show()),
            Open("Lunch", () => ScreenController.Screen<ExpeditionEnergyScreen>().Show()),
            Open("How to travel", () => ScreenController.Screen<ExpeditionTipScreen>().Show()),
            Open("What is missing", () => ScreenController.Screen<ExpeditionResourcesPopup>().Show(new ExpeditionResourcesPopup.Data(goods)))));

        var (site, work, ready) = (new ExpeditionBuildTooltip(), new ExpeditionBuildTooltip(), new ExpeditionFactoryEntityTooltip());
        site.SetData(goods);
        work.SetData(Timestamp.Now + Duration.Minutes(12), Duration.Minutes(20));
        ready.SetData(energy, 2);
        var product = new ExpeditionProductionItemTooltip();
        product.Show(energy);
        Add("Signs", Line(Hang(site, 420), Hang(work), Hang(ready), Hang(product), Hang(new ExpeditionHintTooltip())));
        var finds = upriver.elements.Where(node => node is IExpeditionItemProducer { ExpeditionItem.Empty: false }).Take(6);
        Add("The content of the bag", Line([.. finds.Select((node, index) => CreatePocket(ItemStack.ExpeditionItem(node, 21 - 3 * index)))]));
    }

    static ExpeditionPocketView CreatePocket(ItemStack stack)
    {
        var pocket = new ExpeditionPocketView();
        pocket.SetData(stack);
        return pocket;
    }

    static BlockButton Open(string text, Func<Task> open) =>
        new(Tone.Leaf, text) { FontSize = 32, Clicked = () => open().Forget(), Rect = { Size = new(340, 84) } };

    /// <summary>Creates a panel with a sign at its lower edge.</summary>
    static Panel Hang(UIComponent sign, float width = 300)
    {
        sign.Object.Active = true;
        sign.Object.Get<CanvasGroup>()!.Alpha = 1;
        sign.Rect.Anchor = Anchor.Bottom;
        return new() { Rect = { Size = new(width, 230), PreferredWidth = width, PreferredHeight = 230 }, Children = [sign] };
    }
}
