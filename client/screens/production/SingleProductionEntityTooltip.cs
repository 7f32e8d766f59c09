/*
 * Shows the progress of a running recipe in a bubble above its entity and lets the player pay cash
 * to finish it. Show builds the tooltip only if something is running, hangs it over the entity and
 * selects it. While it is enabled, each change of the clock's timestamp calls Refresh. The
 * selection decides how long it lives: once that is lost, OnSelected fades it out and destroys it.
 */
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui;

/// <summary>Over a field, a tree or a pen: how long it still takes, and the button that ends the wait. Closes when something else is pressed.</summary>
public sealed class SingleProductionEntityTooltip : UIComponent, ISelectable
{
    readonly ProductionEntityBehaviour _entity;
    readonly Bar _bar = new(Tone.Honey, 40) { Rect = { Size = new(260, 40) } };
    readonly BlockButton _speedup = new(Tone.Plum, radius: 20) { Glyph = "speedUp", Icon = "cash", FontSize = 30, Rect = { Size = new(260, 70) } };
    readonly CanvasGroup _group = new();

    SingleProductionEntityTooltip(ProductionEntityBehaviour entity, RecipeData recipe)
    {
        _entity = entity;
        var name = new Panel { With = [new Row { Gap = 8, Align = new(.5f) }], Children = [Icons.Inline(recipe.rewards[0].GetIcon(), 64), Lettering.Plain(recipe.rewards[0].item!.caption.ToString(), 30)] };
        var bubble = new Bubble(name, _bar, _speedup) { TailLength = 26, Rect = { Anchor = Anchor.Center with { Pivot = new(.5f, 0) }, Position = new(0, 26) } };
        Rect.Size = default;
        Rect.Pivot = new(.5f, 0);
        With = [_group];
        Children = [bubble];
        // Only what grows alone can be ended alone.
        _speedup.Object.Active = entity.Host is RecipeHostSingle;
        _speedup.Clicked = Speedup;
    }

    public static void Show(ProductionEntityBehaviour entity)
    {
        if (FindRunning(entity.Host) is not { } recipe)
            return;
        var tooltip = new SingleProductionEntityTooltip(entity, recipe);
        WorldUIHolder.Add(entity, entity.Data.height, tooltip);
        tooltip.Pop();
        App.Pointers.Selected = tooltip.Object;
    }

    void ISelectable.OnSelected(bool selected)
    {
        // Destroys the parent along with the tooltip, but only after the fade of 0.1 seconds has
        // ended.
        if (!selected)
            _group.FadeTo(0, .1f).InRealTime().OnEnd(_ => Object.Parent?.Destroy());
    }

    protected override void OnEnable()
    {
        var clock = VornSchedule.Instance;
        clock.TimestampChange += Refresh;
        // Without this the clock would go on calling Refresh on a tooltip that is disabled or
        // destroyed.
        OwnWhileEnabled(() => clock.TimestampChange -= Refresh);
        Refresh();
    }

    /// <summary>
    /// A pen can have several slots at work, so its first unfinished one counts; other hosts have
    /// their recipe in slot 0. A missing, empty or finished host gives null.
    /// </summary>
    static RecipeData? FindRunning(RecipeHost? host) => host switch
    {
        RecipeHostAnimals pen => pen.ActiveSlots.Where(slot => !pen.IsFinishedSlot(slot)).Select(slot => pen.data[slot.recipe]).FirstOrDefault(),
        { IsEmpty: false, Finished: false } => host.RecipeFromSlot(0),
        _ => null,
    };

    void Refresh()
    {
        if (FindRunning(_entity.Host) is not { } recipe)
        {
            // The recipe has ended, so the tooltip gives up the selection, which closes it by way
            // of OnSelected.
            App.Pointers.Selected = null;
            return;
        }
        var finish = _entity.Host!.FinishTime;
        var duration = _entity.Host is RecipeHostSingle single ? single.Duration : recipe.duration;
        // The share that is done: with 30 of 120 seconds left, 1 - 30 / 120 fills the bar to 0.75.
        _bar.Value = 1 - finish.TimeLeft / duration;
        _bar.Text = finish.TimeLeft.GetFormatter().Countdown;
        _speedup.Price = $"{SharedUtils.GetSpeedupCashCost(finish)}";
    }

    void Speedup()
    {
        // Worked out again at the click, because the time left, and with it the price, may have
        // changed since the last Refresh.
        int price = SharedUtils.GetSpeedupCashCost(_entity.Host!.FinishTime);
        if (Inventory.InstanceReadonly.cash < price)
        {
            _speedup.Refuse();
            SoundConfig.notPossible.PlayOnce();
            return;
        }
        new Recipes.SpeedupRecipe { building = _entity.SceneId, cash = price }.Run();
        SoundConfig.buySpeedup.PlayOnce();
    }
}
