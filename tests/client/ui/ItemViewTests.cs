/*
 * Checks the text, colour and picture with which views show item stacks, including views that get
 * a second stack. The constructor makes a scene with a canvas, and Show attaches a view to it
 * before setting the stack. Later stacks go directly to SetData on the same view, which is how the
 * tests find leftovers of the stack before. Pictures arrive some time after they are requested, so
 * tests that depend on them let the app run on before they compare.
 */
using static Corvane.Gui.ItemStackView;

namespace Corvane.Client.Tests;

/// <summary>Tests the icon and the number with which the UI shows items, currencies and costs.</summary>
public sealed class ItemViewTests : GameTests
{
    readonly Canvas _canvas;

    public ItemViewTests() => _canvas = Engine.App.Scenes.Create("Views").Add(new Canvas());

    [Fact]
    public void StackShowsItsAmountInEachMode()
    {
        // A new player has 300 coins, which some modes show instead of the stack's amount or beside it.
        Assert.Equal("5", GetText(ViewMode.Amount, Money(5)));
        // Required shows no more than the needed amount as owned: 300 coins against 500 read
        // 300/500, but against 200 they read 200/200. InventoryRequired below doesn't cap the
        // number and shows 300/200.
        Assert.Equal("300/500", GetText(ViewMode.Required, Money(500)));
        Assert.Equal("200/200", GetText(ViewMode.Required, Money(200)));
        Assert.Equal("300", GetText(ViewMode.Inventory, Money(5)));
        Assert.Equal("300/200", GetText(ViewMode.InventoryRequired, Money(200)));
        Assert.Equal("+5", GetText(ViewMode.ProfitAmount, Money(5)));
        // Expedition energy has a limit of 60 here. Coins have none, so the same mode shows only
        // their amount.
        Assert.Equal("3/60", GetText(ViewMode.AmountWithLimit, ItemStack.ExpeditionEnergy(3)));
        Assert.Equal("3", GetText(ViewMode.AmountWithLimit, Money(3)));

        string GetText(ViewMode mode, ItemStack stack) => Show(new ItemStackView { defaultMode = mode }, stack).count.label.Text;
    }

    [Fact]
    public void ReusedViewKeepsNothingOfItsLastStack()
    {
        // Read from a fresh view, because the coins below turn the label of the tested view white.
        var designedColor = new ItemStackView().count.label.Color;
        var avatar = GameData.All<AvatarData>().First();
        var whiteProfit = new CustomViewMode(StackType.Currency, ViewMode.ProfitAmount, fontColor: Color.White);
        var view = new ItemStackView { showSingleItemCounter = false, modeByStackType = [whiteProfit] };
        Show(view, Money(5));
        Assert.True(view.count.Object.Active);
        Assert.Equal(Color.White, view.count.label.Color);

        view.SetData(ItemStack.Avatar(avatar));
        // The avatar's picture is still loading. When it is ready, it must not replace the icon for experience.
        view.SetData(ItemStack.Experience(1));
        // Leaves time for the avatar's picture to arrive late. Without this wait, the check of the
        // icon could pass before a wrong replacement happens.
        App.Advance(.5f);
        // An amount of 1 hides the counter, because showSingleItemCounter is false.
        Assert.False(view.count.Object.Active);
        Assert.Equal(designedColor, view.count.label.Color);
        Assert.Same(ItemStack.Experience(1).GetIconSprite(), view.icon.Sprite);

        // An empty stack switches the icon's object off, so the avatar that follows must switch it
        // on again.
        view.SetData(ItemStack.None);
        Assert.False(view.icon.Object.Active);

        view.SetData(ItemStack.Avatar(avatar));
        App.Advance(.5f);
        Assert.True(view.icon.Object.Active);
        Assert.True(view.icon.Enabled);
        Assert.False(view.count.Object.Active);
        Assert.Same(avatar.GetAvatar().GetSprite(), view.icon.Sprite);
    }

    [Fact]
    public void PicturesComeFromBundlesAndFromFeatures()
    {
        // The picture is on the device, but hasn't been loaded yet.
        Assert.Null(Engine.App.Assets.Find<Sprite>("tedFigure"));
        // The lookup returns null until the picture is loaded, so it is repeated until it
        // succeeds.
        App.Until(() => IconExtentions.GetSpriteByName("tedFigure") != null);

        var score = ItemStack.BlastScore(default, default, default, 5);
        Assert.Equal("question", score.GetIcon());
        // This can't be undone, but affects no other test: the game never asks for the icon of this type of stack.
        StackLooks.Add(StackType.BlastScore, new WheatLook());
        Assert.Equal("wheat", score.GetIcon());
    }

    [Fact]
    public void ImageWithoutAPictureIsEmptyAndReady()
    {
        var image = _canvas.Object.AddChild(new EntityImage());
        bool isReady = false;
        // The second call follows before a frame has passed. The empty reference must win over the
        // wheat, and must still report that it is ready although it has nothing to load.
        image.Set(new AssetReferenceSprite { guid = "wheat" });
        image.Set(new AssetReferenceSprite(), () => isReady = true);
        App.Frames(3);
        Assert.True(isReady);
        Assert.False(image.image.Object.Active);
    }

    [Fact]
    public void CostHasAnotherColourIfThePlayerCantPay()
    {
        // The player has exactly 300 coins, so this price can just be paid, and one coin more
        // can't.
        var cost = Show(new NeedItemStackLite(), Money(300));
        Assert.Equal(cost.enoughColor, cost.count.label.Color);
        cost.SetData(Money(301));
        Assert.Equal(cost.notEnoughColor, cost.count.label.Color);
    }

    [Fact]
    public void SpeedupWithoutAPriceIsFree()
    {
        // A price of 0 hides the icon. The same view then gets a real price, which must bring the
        // icon back.
        var speedup = Show(new SpeedupStackView(), ItemStack.Cash(0));
        Assert.Equal("Free", speedup.count.label.Text);
        Assert.False(speedup.icon.Object.Active);
        speedup.SetData(ItemStack.Cash(2));
        Assert.Equal("2", speedup.count.label.Text);
        Assert.True(speedup.icon.Object.Active);
    }

    static ItemStack Money(int amount) => ItemStack.Money(amount);

    T Show<T>(T view, ItemStack stack) where T : ItemStackView
    {
        _canvas.Object.AddChild(view);
        view.SetData(stack);
        return view;
    }

    /// <summary>Shows each stack as wheat.</summary>
    sealed class WheatLook : IStackLook
    {
        public Sprite? GetIcon(ItemStack stack) => IconExtentions.GetSpriteByName("wheat");
        public LString? GetName(ItemStack stack) => null;
        public LString? GetDescription(ItemStack stack) => null;
    }
}
