using Corvane.Gui.Spending;

namespace Corvane.Gui.Town;

/// <summary>The card of a <see cref="BuildingPlanScreen"/> with the price or the unmet requirement, the duration, and a button.</summary>
sealed class NeedsCard : UIComponent
{
    readonly BlockButton _apply, _show;
    readonly Label _heading = Lettering.Plain("", 34).LeftAligned(22, spacing: 1);
    readonly TimeLabel _time = new("", Palette.Cocoa, 30);

    // Either the price or the unmet requirement is visible. Beside a requirement, the price is shown in small icons.
    readonly SimpleList _costList = new() { prefab = () => new NeedItemStackFull(106), With = [new Row { Gap = 40, Align = new(.5f) }] };
    readonly SimpleList _laterCost = new() { prefab = () => new ItemStackView(38), With = [new Row { Gap = 14, Align = new(1, .5f) }] };
    readonly SimpleList _requiredList = new() { prefab = () => new NeedRequirement(114), With = [new Row { Gap = 40, Align = new(.5f) }] };

    /// <param name="apply">The button that accepts the offer. Visible if no requirement is unmet.</param>
    /// <param name="show">The button that leads to the unmet requirement. Visible otherwise.</param>
    public NeedsCard(BlockButton apply, BlockButton show)
    {
        _apply = apply;
        _show = show;
        // The heading gets the space that the price leaves. If it is too long for that, it takes two lines.
        _heading.Rect.PreferredWidth = 0;
        _heading.Rect.Grow = 1;
        With = [new BlockShape(Palette.Card, 24, 7).Drawn()];
        var headline = new Row { Gap = 14, Align = new(0, .5f), Children = [_heading, _laterCost] };
        this.Add(headline.Sized(height: 60).In(Anchor.FillTop, new(28, 8, 28, 0)), _time);
        foreach (var list in (SimpleList[])[_costList, _requiredList])
            this.Add(list.Sized(height: 110).In(Anchor.FillTop, new(0, 74, 0, 0)));
        foreach (var button in (BlockButton[])[apply, show])
            this.Add(button.Sized(height: 88).In(Anchor.FillBottom, new(22, 0, 22, 26)));
    }

    /// <summary>Shows the price, or the unmet requirement if there is one, and the duration of the construction unless it is zero.</summary>
    public void Show(LString heading, Duration time, Requirement? missing, ItemStack[] cost)
    {
        _heading.Localized(heading);
        _apply.Object.Active = missing is null;
        _show.Object.Active = missing is not null;
        _time.Object.Active = !time.IsZero;
        _time.Localized(new LDuration(time, Duration.Countdown));
        if (missing is not null)
        {
            _costList.Clear();
            _requiredList.SetData((Requirement[])[missing]);
            // Shows the price, too, so that the player can save for it. The time is below the price.
            _laterCost.SetData(cost);
            PlaceTime(Anchor.TopRight, new(0, 70, 28, 0));
            return;
        }
        // Coins and diamonds are on the button, and the other items in the list.
        _costList.SetData(_apply.ShowCost(cost));
        _requiredList.Clear();
        _laterCost.Clear();
        if (_costList.itemsCount > 0)
            PlaceTime(Anchor.TopRight, new(0, 18, 28, 0));
        else
            PlaceTime(Anchor.Top, new(0, 98, 0, 0), scale: 1.8f);
    }

    /// <summary>Shows only a heading, for a building at its last level.</summary>
    public void ShowOnly(LString words)
    {
        Show(words, Duration.Zero, missing: null, cost: []);
        _apply.Object.Active = false;
    }

    void PlaceTime(Anchor anchor, Edges margins, float scale = 1)
    {
        _time.Object.Scale = new(scale);
        _time.In(anchor, margins);
    }
}
