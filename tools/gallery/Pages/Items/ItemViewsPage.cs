/*
 * Lays out the game's views of item stacks, prices, requirements and shop cards, filled with
 * sample data. Nearly all of them go through Show, which sets the data and returns the same view,
 * so that a view can be built and filled within one expression. Several views compare a stack with
 * what the player owns, so Create starts the sample game before it constructs the page. Find
 * supplies a stack from the first entry of a data type.
 */
using Corvane.Gui.Spending;

namespace Corvane.Gallery;

public sealed class ItemViewsPage : GamePage
{
    [Template("Gallery/Items/Views")]
    public static async Task<ItemViewsPage> Create()
    {
        await SampleGame.StartAsync();
        return new();
    }

    protected override void Fill()
    {
        // Several sections share this stack. Its 9 exceed the 6 that the player has, so views that
        // compare the two are short of 3; the separate stack of 4 further down is covered.
        var wheat = SampleGame.Goods("wheat", 9);
        // The modes come from the enum, so a new one appears here by itself. Only AmountWithLimit
        // gets expedition energy in place of the wheat.
        Add("A stack in each mode; the player has 6 of the 9", Line([.. Enum.GetValues<ItemStackView.ViewMode>().Select(mode =>
            Named($"{mode}", Show(
                new ItemStackView(84) { defaultMode = mode },
                mode == ItemStackView.ViewMode.AmountWithLimit ? ItemStack.ExpeditionEnergy(3) : wheat)))]));
        Add("In a line of text, and below the picture", Line(
            Show(new ItemStackView(), ItemStack.Money(12450)),
            Show(new ItemStackView(), ItemStack.Cash(14)),
            Show(new ItemStackView(), ItemStack.Experience(36)),
            Show(new ItemStackView(110, below: true), SampleGame.Goods("strawberryJam", 2)),
            Show(new ItemStackView(110, below: true) { showSingleItemCounter = false }, SampleGame.Goods("paperLantern", 1))));
        Add("Items without their own icon: a portrait, a decoration", Line(
            Show(new ItemStackView(110), Find<AvatarData>(avatar => ItemStack.Avatar(avatar))),
            Show(new ItemStackView(110, below: true), Find<DecorData>(decor => ItemStack.FarmDecor(decor, 1)))));
        var check = Badge.Check();
        check.Rect.Anchor = Anchor.BottomRight;
        var collected = new ExtraIconView(check, 110);
        collected.SetExtraActive(true, toggleImage: false);
        Add("An icon alone, and one with a mark on top", Line(Show(new SimpleIconView(110), wheat.GetIconSprite()), Show(collected, wheat.GetIconSprite())));
        Add("Needed items: the player has enough, or not enough", Line(
            Show(new NeedItemStackLite(), ItemStack.Money(100)),
            Show(new NeedItemStackLite(), ItemStack.Money(36000)),
            Show(new NeedItemStackLite(), SampleGame.Goods("plank", 3))));
        Add("The price for ending a wait", Line(Show(new SpeedupStackView(), ItemStack.Cash(2)), Show(new SpeedupStackView(), ItemStack.Cash(0))));
        // The last view gets a text instead of a Requirement, so RequirementView has to accept
        // both kinds of data.
        Add("What a building adds to the town, and what it requires", Line(
            Show(new ProfitView(), new ProfitInfo(Requirement.Type.Population, 12)),
            Show(new ProfitView(), new ProfitInfo(Requirement.Type.Prosperity, 3)),
            Show(new RequirementView(84), new Requirement(Requirement.Type.Level, 19)),
            Show(new RequirementView(), new Requirement(Requirement.Type.Population, 120)),
            Show(new RequirementView(), new Requirement(Requirement.Type.CityBuildingLevel, 0).ToLString()!)));
        // False sorts before true, so offers without a requirement come first, and within both
        // groups the order of the shop is kept. Take runs after the sorting: with three offers
        // free of requirements, the cards are those three and the first two that have one.
        Add("Cards of the shop", Line([.. ShopData.Instance.pages.SelectMany(page => page.availableElements).OfType<ShopEntityItemData>()
            .OrderBy(offer => offer.GetRequirement() != null).Take(5).Select(Card)]));
        Add("Needed items as tiles", Line(
            Show(new NeedItemStackFull(), wheat),
            Show(new NeedItemStackFull(), SampleGame.Goods("wheat", 4)),
            Show(new NeedItemStackFull { format = NeedItemStackFull.ItemStackFormat.Missing }, wheat),
            Show(new NeedItemStackFull(hasButtons: true), SampleGame.Goods("plank", 3))));
        Add("Items with a limit", Line(
            Show(new SimpleItemWithLimitView(Badge.Check()), new SimpleItemWithLimitView.Data { icon = wheat.GetIconSprite(), count = 3, limit = 5 }),
            Show(new SimpleItemWithLimitView(Badge.Check()), new SimpleItemWithLimitView.Data { icon = wheat.GetIconSprite(), count = 5, limit = 5 })));
    }

    /// <summary>
    /// Both types are inferred from the arguments, and the constraint makes the compiler reject
    /// data that the view cannot take.
    /// </summary>
    static TView Show<TView, TData>(TView view, TData data) where TView : UIComponent, IDataView<TData>
    {
        view.SetData(data);
        return view;
    }

    static UIComponent Named(string name, UIComponent view) =>
        new Panel { With = [new Column { Gap = 6, Align = new(.5f) }], Children = [view, Lettering.Plain(name, 22, Palette.Mocha)] };

    static UIComponent Card(ShopEntityItemData offer) => new ShopEntityItemView(offer) { Rect = { Size = new(294, 336) } };

    /// <summary>
    /// First throws if the game data has no entry of this type.
    /// </summary>
    static ItemStack Find<T>(Func<T, ItemStack> stack) where T : GameItem => stack(GameData.All<T>().First());
}
