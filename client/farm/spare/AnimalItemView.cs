using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>An animal in a list. Shows its product and remaining time. A click collects the product, or lets the player pay diamonds to finish it.</summary>
public sealed class AnimalItemView : UIComponent, IDataView<RecipeAnimationSlot>, IPointerEnter, IPointerClick
{
    readonly ShapeImage _animalHolder = new() { Shape = new BlockShape(Palette.Card, 24, 7) };
    readonly Image _itemIcon = new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(92), Position = new(0, 16) } };
    readonly TimeLabel _timer = new(color: Palette.Cocoa, size: 25) { Rect = { Anchor = Anchor.Bottom, Position = new(0, 12) } };
    RecipeAnimationSlot _slot;

    public AnimalItemView()
    {
        Rect.Size = new(150, 168);
        With = [_animalHolder];
        Children = [_itemIcon, _timer];
    }

    public bool IsActiveRecipe => _slot is { Recipe: not null, Finished: false };
    public bool IsFreeSlot => _slot is { NeedBuySlot: false, Recipe: null };

    public void SetData(RecipeAnimationSlot slot)
    {
        _slot = slot;
        _animalHolder.Color = Color.White.Fade(slot.NeedBuySlot ? .5f : 1);
        ShowSlotState();
    }

    /// <summary>Collects a finished product when the player drags the pointer over the animal.</summary>
    void IPointerEnter.OnPointerEnter(PointerEvent e)
    {
        if (_slot.Finished && WorldController.Touch != null)
            _slot.Collect();
    }

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (_slot.Finished)
            _slot.Collect();
        else if (IsActiveRecipe)
            AnimalSpeedupTooltip.Show(this, _slot.Recipe!, GetProgress, speedup: _slot);
    }

    protected override void OnEnable() => OwnWhileEnabled(VornSchedule.EachSecond(ShowSlotState));

    (Timestamp Finish, Duration Total)? GetProgress() => IsActiveRecipe ? (_slot.FinishTime, _slot.Duration) : null;

    void ShowSlotState()
    {
        // Until SetData is called, the slot has no host.
        var recipe = _slot.host == null ? null : _slot.Recipe;
        _itemIcon.Object.Active = recipe != null;
        _timer.Object.Active = recipe != null && !_slot.Finished;
        if (recipe == null)
            return;
        _itemIcon.Sprite = App.Assets.Get<Sprite>(recipe.rewards[0].GetIcon());
        _itemIcon.Color = Color.White.Fade(_slot.Finished ? 1 : .5f);
        _timer.Text = _slot.FinishTime.TimeLeft.GetFormatter().Countdown;
    }
}
