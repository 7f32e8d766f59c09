using Corvane.Gui.Games;

namespace Corvane.Gallery;

/// <summary>Shows the screens and signs of expeditions. Their land has its own page.</summary>
public sealed class JourneysPage : GamePage
{
    /// <summary>The number of the goal "Packed Lunch" in content/expedition.json. There, the player makes sandwiches that give energy.</summary>
    const FileId PackedLunch = (FileId)42;

    [Template("Gallery/Screens: Travels/Journeys")]
    public static async Task<JourneysPage> Create()
    {
        await SampleGame.StartAsync();
        return new();
    }

    protected override void Fill()
    {
        var upriver = GameData.All<ExpeditionData>().Single(data => data.name == "upriver");
        var sandwich = ((ENodeNeedResources)upriver[PackedLunch]!).steps[0];
        var energy = sandwich.rewards.First();
        AddScreens(sandwich.resources);
        AddSigns(sandwich.resources, energy);
        AddFinds(upriver);
    }

    void AddScreens(ItemStack[] neededItems) => Add("Screens", Line(
        Open("The bag", () => ScreenController.Screen<ExpeditionInventoryScreen>().Show()),
        Open("Lunch", () => ScreenController.Screen<ExpeditionEnergyScreen>().Show()),
        Open("How to travel", () => ScreenController.Screen<ExpeditionTipScreen>().Show()),
        Open("What is missing", () => ScreenController.Screen<ExpeditionResourcesPopup>().Show(new ExpeditionResourcesPopup.Data(neededItems)))));

    /// <summary>Adds the signs of construction sites and workshops, and the one that leads the player to a goal.</summary>
    void AddSigns(ItemStack[] ingredients, ItemStack product)
    {
        var ingredientsSign = new ExpeditionBuildTooltip();
        ingredientsSign.SetData(ingredients);
        var timeSign = new ExpeditionBuildTooltip();
        timeSign.SetData(Timestamp.Now + Duration.Minutes(12), Duration.Minutes(20));
        var productsSign = new ExpeditionFactoryEntityTooltip();
        productsSign.SetData(product, 2);
        var descriptionSign = new ExpeditionProductionItemTooltip();
        descriptionSign.Show(product);
        Add("Signs", Line(Hang(ingredientsSign, width: 420), Hang(timeSign), Hang(productsSign), Hang(descriptionSign), Hang(new ExpeditionHintTooltip())));
    }

    /// <summary>Adds some of the items that the player can find on an expedition, as they look in the bag.</summary>
    void AddFinds(ExpeditionData expedition)
    {
        int[] sampleAmounts = [21, 18, 15, 12, 9, 6];
        var goalsWithItems = expedition.elements.Where(goal => goal is IExpeditionItemProducer { ExpeditionItem.Empty: false });
        var pockets = goalsWithItems.Zip(sampleAmounts, (goal, amount) => CreatePocket(ItemStack.ExpeditionItem(goal, amount)));
        Add("The content of the bag", Line([.. pockets]));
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
        // Most of these signs are invisible until the game shows them above an object on the map. This page has no map.
        sign.Object.Active = true;
        sign.Object.Get<CanvasGroup>()!.Alpha = 1;
        sign.Rect.Anchor = Anchor.Bottom;
        return new() { Rect = { Size = new(width, 230), PreferredWidth = width, PreferredHeight = 230 }, Children = [sign] };
    }
}
