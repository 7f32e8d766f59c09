using Corvane.Gui.Shell;

namespace Corvane.Gui.Trade;

/// <summary>The chest that the player gets for a whole series of orders, with pictures of its main contents behind it.</summary>
sealed class BureauSeriesChest : UIComponent
{
    readonly Image _chest;
    readonly Sprite? _closed, _open;

    public BureauSeriesChest()
    {
        var chest = ArchitectureBureauData.Instance.ordersReward;
        var prizes = chest.PossibleReward.Where(stack => stack.stackType == StackType.SpecialItem).Select(prize => Icons.Image(prize.GetIcon(), 112));
        _chest = Icons.Image(chest.icon.guid, 176);
        _closed = _chest.Sprite;
        _open = IconExtentions.GetSpriteByName(chest.icon.guid + "Open") ?? _closed;
        // The component has no size. Its position is the point on which the chest stands.
        Rect.Size = default;
        Children = [new Row { Gap = -36, Align = new(.5f), Children = [.. prizes] }.On(Anchor.Center, y: 148), _chest.On(Anchor.Center, y: 62)];
    }

    public void Close() => _chest.Sprite = _closed;

    /// <summary>Opens the chest, shows its contents on a screen, and closes it again. Completes when the player has taken the contents.</summary>
    public async Task Open(FakeStack contents)
    {
        _chest.Sprite = _open;
        await this.Pulse().Ended;
        var awards = await ScreenController.Screen<AwardsScreen>().Show(new AwardsScreen.Gift(contents.items, "william", held: contents, hidesTexts: true));
        // The chest stays open until the screen has faded in and covers it.
        await Wait.RealSeconds(.3f);
        Close();
        await awards;
    }
}
