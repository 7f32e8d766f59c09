/*
 * Builds the whole popup in the constructor from the building's LevelData: what the level gains,
 * how long it takes and what it costs. Nothing is redrawn afterwards, so the popup shows the state
 * at the time it was made. The build button leads to StartWork, which checks the cost again, sends
 * the upgrade and closes the screen. The dimmed background and the popup's own closing both end in
 * Close.
 */
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui;

/// <summary>What the next level of a town building brings and takes, and the button that starts the work.</summary>
public sealed class CityBuildingScreen : UIScreen
{
    static readonly Lkey Build = "Build";
    static readonly Lkey<int> MorePeople = "+[value] people";
    static readonly Lkey<int> MoreProsperity = "+[value] prosperity";

    readonly CitySlotBehaviour _place;
    readonly PlayerCitySlotBuilding _building;
    readonly Popup _popup;
    readonly BlockButton _build = new(Tone.Leaf, Build.ToString(), 30) { FontSize = 42 };

    public CityBuildingScreen(CitySlotBehaviour place, PlayerCitySlotBuilding building)
    {
        (_place, _building) = (place, building);
        // LevelData must exist for the building; StartWork relies on it as well.
        var next = building.LevelData!;
        _popup = new Popup(building.data!.caption.ToString(), 860, 700) { Closing = Close };

        // The level's own view is used when its guid isn't empty, otherwise the building's main
        // view.
        string view = next.levelView.guid is { Length: > 0 } level ? level : building.data.mainView.guid;
        var picture = Icons.Image(view, 250);
        picture.Rect.Anchor = Anchor.TopLeft;
        picture.Rect.Position = new(70, -66);
        var facts = new Panel { With = [new Column { Gap = 30, Align = new(0, .5f) }], Rect = { Anchor = Anchor.TopLeft, Position = new(350, -76), Size = new(430, 220) } };
        if (building.additionalPopulation > 0)
            facts.Object.AddChild(Fact("population", MorePeople[building.additionalPopulation]));
        // Shows the difference, not the new total: from 30 to 50 reads "+20 prosperity". A level
        // without a gain gets no line.
        if (next.prosperity > building.prosperity)
            facts.Object.AddChild(Fact("prosperity", MoreProsperity[next.prosperity - building.prosperity]));
        facts.Object.AddChild(Fact("time", (LString)building.GetBuildDuration().GetFormatter().Countdown));

        var needs = new Panel { With = [new Row { Gap = 34, Align = new(.5f) }], Rect = { Anchor = Anchor.Top, Size = new(760, 170), Position = new(0, -322) } };
        foreach (var stack in next.cost)
        {
            var need = new Need(stack.GetIcon(), 150);
            need.Show(Inventory.InstanceReadonly.Count(stack), stack.amount);
            needs.Object.AddChild(need);
        }
        _build.Clicked = () => StartWork().Forget();
        _build.Rect.Anchor = Anchor.Bottom;
        _build.Rect.Size = new(420, 104);
        _build.Rect.Position = new(0, 24);
        foreach (var part in (UIComponent[])[picture, facts, needs, _build])
            _popup.Content.Object.AddChild(part);
        Children = [new Image { Color = Palette.Dim.Fade(.59f), Rect = { Anchor = Anchor.Fill, Margins = 0 }, With = [new Button { Clicked = Close }] }, _popup];
    }

    protected internal override Task OnOpen()
    {
        SoundConfig.defaultPanelOpen.PlayOnce();
        _popup.Open();
        return Task.CompletedTask;
    }

    protected internal override async Task OnClose()
    {
        SoundConfig.defaultPanelClose.PlayOnce();
        // Waits for the popup to finish closing, so the task of OnClose doesn't complete before
        // that.
        await _popup.Close().Ended;
    }

    static Panel Fact(string icon, LString text) =>
        new() { With = [new Row { Gap = 12, Align = new(0, .5f) }], Children = [Icons.Inline(icon, 74), Lettering.Plain(text.ToString(), 32)] };

    async Task StartWork()
    {
        // The amounts on screen were counted in the constructor, so the stock is counted anew at
        // the press.
        if (!Inventory.InstanceReadonly.Enough(_building.LevelData!.cost))
        {
            _build.Refuse();
            SoundConfig.notPossible.PlayOnce();
            return;
        }
        // Held until the method ends, also when the request throws, because the using disposes it
        // on each way out.
        using var busy = Lock();
        await new PlayerCity.UpgradeBuilding { sceneId = _building.sceneId };
        SoundConfig.startConstructEvent.PlayOnce();
        // The view may have gone while the request was awaited, in which case the animation is
        // skipped.
        _place.View.Alive()?.PlayClickAnim();
        Close();
    }
}
