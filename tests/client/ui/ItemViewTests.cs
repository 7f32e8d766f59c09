using static Corvane.Gui.ItemStackView;

namespace Corvane.Client.Tests;

public sealed class ItemViewTests : GameTests
{
    readonly Canvas _canvas;

    public ItemViewTests() => _canvas = Engine.App.Scenes.Create("Views").Add(new Canvas());

    static ItemStack Money(int amount) => ItemStack.Money(amount);

    [Fact]
    public void StackShowsItsAmountInEachMode()
    {
        // A new player has 300 coins, which some modes show instead of the stack's amount or beside it.
        (ViewMode Mode, ItemStack Stack, string Text)[] cases =
        [
            (ViewMode.Amount, Money(5), "5"),
            (ViewMode.Required, Money(500), "300/500"),
            (ViewMode.Required, Money(200), "200/200"),
            (ViewMode.Inventory, Money(5), "300"),
            (ViewMode.InventoryRequired, Money(200), "300/200"),
            (ViewMode.ProfitAmount, Money(5), "+5"),
            (ViewMode.AmountWithLimit, ItemStack.ExpeditionEnergy(3), "3/60"),
            (ViewMode.AmountWithLimit, Money(3), "3"),
        ];
        foreach (var (mode, stack, text) in cases)
            Assert.Equal(text, Show(new ItemStackView { defaultMode = mode }, stack).count.label.Text);
    }

    [Fact]
    public void ReusedViewKeepsNothingOfItsLastStack()
    {
        var view = Show(
            new ItemStackView { showSingleItemCounter = false, modeByStackType = [new(StackType.Currency, ViewMode.ProfitAmount, fontColor: Color.White)] },
            Money(5));
        var designed = new ItemStackView().count.label.Color;
        Assert.Equal((true, Color.White), (view.count.Object.Active, view.count.label.Color));

        var avatar = GameData.All<AvatarData>().First();
        view.SetData(ItemStack.Avatar(avatar));
        // The avatar's picture is still loading. When it is ready, it must not replace the icon for experience.
        view.SetData(ItemStack.Experience(1));
        Game.App.Advance(.5f);
        Assert.Equal((false, designed), (view.count.Object.Active, view.count.label.Color));
        Assert.Same(ItemStack.Experience(1).GetIconSprite(), view.icon.Sprite);

        view.SetData(ItemStack.None);
        Assert.False(view.icon.Object.Active);
        view.SetData(ItemStack.Avatar(avatar));
        Game.App.Advance(.5f);
        Assert.Equal((true, true, false), (view.icon.Object.Active, view.icon.Enabled, view.count.Object.Active));
        Assert.Same(avatar.GetAvatar().GetSprite(), view.icon.Sprite);
    }

    [Fact]
    public void PicturesComeFromBundlesAndFromFeatures()
    {
        // The picture's bundle is on the device, but hasn't been loaded yet.
        Assert.Null(Engine.App.Assets.Find<Sprite>("tedFigure"));
        Game.App.Until(() => IconExtentions.GetSpriteByName("tedFigure") != null);

        var score = ItemStack.BlastScore(default, default, default, 5);
        Assert.Equal("question", score.GetIcon());
        StackLooks.Add(StackType.BlastScore, new Wheat());
        Assert.Equal("wheat", score.GetIcon());
    }

    [Fact]
    public void ImageWithoutAPictureIsEmptyAndReady()
    {
        var image = _canvas.Object.AddChild(new EntityImage());
        bool isDone = false;
        image.Set(new AssetReferenceSprite { guid = "wheat" });
        image.Set(new AssetReferenceSprite(), () => isDone = true);
        Game.App.Frames(3);
        Assert.Equal((true, false), (isDone, image.image.Object.Active));
    }

    [Fact]
    public void CostsShowWhetherThePlayerCanPay()
    {
        var view = Show(new NeedItemStackLite(), Money(300));
        Assert.Equal(view.enoughColor, view.count.label.Color);
        view.SetData(Money(301));
        Assert.Equal(view.notEnoughColor, view.count.label.Color);

        var speedup = Show(new SpeedupStackView(), ItemStack.Cash(0));
        Assert.Equal(("Free", false), (speedup.count.label.Text, speedup.icon.Object.Active));
        speedup.SetData(ItemStack.Cash(2));
        Assert.Equal(("2", true), (speedup.count.label.Text, speedup.icon.Object.Active));
    }

    sealed class Wheat : IStackLook
    {
        public Sprite? GetIcon(ItemStack stack) => IconExtentions.GetSpriteByName("wheat");
        public LString? GetName(ItemStack stack) => null;
        public LString? GetDescription(ItemStack stack) => null;
    }

    T Show<T>(T view, ItemStack stack) where T : ItemStackView
    {
        _canvas.Object.AddChild(view);
        view.SetData(stack);
        return view;
    }
}
