using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Spending;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>The base class of panels that offer to build or upgrade a building. They show a preview, and the price or an unmet requirement.</summary>
/// <remarks>The result is true if the player has accepted the offer and can pay.</remarks>
public abstract class BuildingPlanScreen : UIScreen<bool>
{
    /// <summary>The size of the building's picture, in UI units. The picture is taller than the blueprint behind it.</summary>
    protected const float PictureSize = 420;

    const float Width = 1716, PlanWidth = 594, NeedsWidth = 504, Height = 328, LongestTitle = 430;

    /// <summary>The width at the right edge of the plan that is left for the gains, beside the picture.</summary>
    const float GainsWidth = 208;

    /// <summary>The distances of the first gain from the top of the plan, and of each further one from the previous one.</summary>
    const float GainsTop = 90, GainStep = 92;

    static readonly Lkey Build = "Build";

    readonly BottomPanel _panel = new BottomPanel().Sized(Width, 420);

    /// <summary>The character who introduces the building, and a speech bubble.</summary>
    readonly Row _owner = new() { Gap = 22, Align = new(0, .5f) };

    /// <summary>The blueprint behind <see cref="_future"/>.</summary>
    readonly Panel _plan = new() { With = [new BlueprintShape { Measured = .62f }.Drawn()] };

    /// <summary>The future building, and what it will give.</summary>
    readonly Panel _future = new();

    readonly Label _heading = Lettering.Plain("", 34);
    readonly TimeLabel _time = new("", Palette.Cocoa, 30);

    // Either the cost or the unmet requirement is visible. Beside a requirement, the cost is shown in small icons.
    readonly SimpleList _costList = new() { prefab = () => new NeedItemStackFull(106), With = [new Row { Gap = 40, Align = new(.5f) }] };
    readonly SimpleList _laterCost = new() { prefab = () => new ItemStackView(38), With = [new Row { Gap = 14, Align = new(1, .5f) }] };
    readonly SimpleList _requiredList = new() { prefab = () => new NeedRequirement(114), With = [new Row { Gap = 40, Align = new(.5f) }] };
    Panel? _level, _nextLevel;
    EntityBehaviour? _entity;
    EntityPanelTool? _panelTool;

    protected BuildingPlanScreen()
    {
        _panel.Closing = Close;
        // Leaves space for the picture of the building, which is beside the title.
        _panel.Board.LongestText = LongestTitle;
        ApplyButton = new BlockButton(Tone.Leaf) { FontSize = 40, Clicked = () => OnClickApply().Forget() }.Localized(Build);
        ShowButton = new BlockButton(Tone.Sky) { FontSize = 40, Clicked = () => OnClickShow().Forget() }.Localized(GlobalKeys.Show);
        _plan.Add(_future.In(Anchor.Fill));
        _panel.Content.Add(
            _owner.In(Anchor.Fill, new(26, 0, 0, 76)),
            new Row { Gap = 22, Children = [_plan.Sized(PlanWidth, Height), CreateNeeds().Sized(NeedsWidth, Height)] }.In(Anchor.TopRight, new(0, 30, 28, 0)));
        Children = [_panel];
        SubscribeWhenActive(Refresh).To<Inventory>().To<PlayerCity>().To<Perks>();
    }

    /// <summary>The building that the panel describes, or null if it was destroyed.</summary>
    public EntityBehaviour? Building => _entity.Alive();

    /// <summary>The button that accepts the offer. Only visible when all requirements are met.</summary>
    public BlockButton ApplyButton { get; }

    /// <summary>The button that leads the player to the unmet requirement. Replaces <see cref="ApplyButton"/> while a requirement is unmet.</summary>
    public BlockButton ShowButton { get; }

    public sealed override ScreenControlMode screenControlMode => ScreenControlMode.None;

    /// <summary>The first unmet requirement, or null if construction can start.</summary>
    protected abstract Requirement? Missing { get; }

    protected abstract ItemStack[] Cost { get; }

    protected abstract LocationType? Location { get; }

    protected Panel Paper => _panel.Content;

    protected internal override Task OnActivate(bool push)
    {
        if (_entity.Alive() is { } entity)
            _panelTool = EntityPanelTool.Start(entity, this);
        return base.OnActivate(push);
    }

    protected internal override Task OnDeactivate(bool pop)
    {
        var done = base.OnDeactivate(pop);
        _panelTool?.Stop();
        return done;
    }

    protected override void Arrange() => _panel.Object.Scale = new(FitWidth(Width + 40));

    /// <summary>Calls <c>ShowNeeds</c>. Called when the player's items, town or perks have changed.</summary>
    protected abstract void Refresh();

    /// <summary>Shows the name of the building and the character who introduces it. Moves the camera so that the building stays visible.</summary>
    protected void ShowBuilding(EntityBehaviour entity, LString name, CharacterData? person, LString words)
    {
        _entity = entity;
        WorldController.Instance!.KeepInSight(entity, .62f);
        _panel.Board.Localized(name);
        _owner.Object.DestroyChildren();
        if (person != null)
            _owner.Add(new Portrait(App.Assets.Get<Sprite>(person.icon.guid), Color.Hex(0xF6C15E), 92), words.ToSpeech(212, 27));
    }

    /// <summary>Shows a picture of the future building, and what it will give. The first gain is shown larger.</summary>
    protected void ShowPlan(string picture, IEnumerable<(string Icon, int Amount)> gains) => ShowPlan(Icons.Image(picture, PictureSize), gains);

    /// <summary>Shows the future building, which must be as wide as <see cref="PictureSize"/>, and what it will give.</summary>
    protected void ShowPlan(UIComponent house, IEnumerable<(string Icon, int Amount)> gains)
    {
        _future.Object.DestroyChildren();
        _future.Add(house.In(Anchor.Bottom, new(0, 0, GainsWidth, 8)));
        house.Object.Scale = Vector3.Zero;
        house.Object.ScaleTo(1, .2f, Ease.OutBack).InRealTime().After(.12f);
        foreach (var (index, (icon, amount)) in gains.Index())
        {
            var pill = index == 0 ? new Pill(66, new Amount(icon, $"+{amount}", 42)) : new Pill(54, new Amount(icon, $"+{amount}", 34));
            _future.Add(pill.In(Anchor.TopRight, new(0, GainsTop + index * GainStep, 24, 0)));
        }
    }

    /// <summary>Shows the price, or the unmet requirement if there is one, and the duration of the construction unless it is zero.</summary>
    protected void ShowNeeds(LString heading, Duration time)
    {
        var missing = Missing;
        _heading.Localized(heading);
        _costList.Object.Active = ApplyButton.Object.Active = missing is null;
        _requiredList.Object.Active = ShowButton.Object.Active = missing is not null;
        // Shows the price even while a requirement is unmet, so that the player can save for it.
        _laterCost.SetData(missing is null ? [] : Cost);
        if (missing is null)
            _costList.SetData(ApplyButton.ShowCost(Cost));
        else
            _requiredList.SetData([missing]);
        _time.Object.Active = !time.IsZero;
        _time.Localized(new LDuration(time, Duration.Countdown));
        PlaceTime(canBegin: missing is null);
    }

    /// <summary>Shows a text instead of the price, for a building that has reached its last level.</summary>
    protected void ShowNeeds(LString words)
    {
        _heading.Localized(words);
        foreach (var part in (UIComponent[])[_time, _laterCost, _costList, _requiredList, ApplyButton, ShowButton])
            part.Object.Active = false;
    }

    /// <summary>Shows the current level beside the name, unless it is 0, and the next level beside the picture of the building.</summary>
    protected void ShowLevel(int level, bool hasNext)
    {
        _level.DestroyObject();
        _nextLevel.DestroyObject();
        _level = level > 0 ? CreateNumber(level) : null;
        _nextLevel = hasNext ? CreateNumber(level + 1) : null;
        if (_level != null)
            _panel.Board.Add(_level.On(Anchor.Right, -22, 4));
        if (_nextLevel != null)
            _plan.Add(_nextLevel.On(Anchor.TopRight, 14, 4));
    }

    /// <summary>Called when the player has accepted the offer and can pay. Closes the panel with the result true.</summary>
    protected virtual void Begin() => CloseWithResult(true);

    /// <summary>Shows the player how to meet a requirement.</summary>
    protected virtual Task LeadToRequirement(Requirement missing) => PopulationLimitScreen.ShowRequiredTutorial(missing);

    void PlaceTime(bool canBegin)
    {
        // The button shows the price in coins or diamonds. If the price has no other items, there is room for a larger time label.
        bool isAlone = canBegin && _costList.itemsCount == 0;
        if (isAlone)
            _time.In(Anchor.Top, new(0, 98, 0, 0));
        else
            _time.In(Anchor.TopRight, new(0, canBegin ? 18 : 70, 28, 0));
        _time.Object.Scale = new(isAlone ? 1.8f : 1);
    }

    /// <summary>Creates the card with the price or the unmet requirement, and the button for it.</summary>
    Panel CreateNeeds()
    {
        // The heading gets the space that the price leaves. If it is too long for that, it takes two lines.
        _heading.Wraps = true;
        _heading.Align = new(0, .5f);
        _heading.LineSpacing = 1;
        _heading.MinFontSize = 22;
        _heading.Rect.PreferredWidth = 0;
        _heading.Rect.Grow = 1;
        var headline = new Row { Gap = 14, Align = new(0, .5f), Children = [_heading, _laterCost] };
        var card = new Panel { With = [new BlockShape(Palette.Card, 24, 7).Drawn()] };
        card.Add(headline.Sized(height: 60).In(Anchor.FillTop, new(28, 8, 28, 0)), _time);
        foreach (var list in (SimpleList[])[_costList, _requiredList])
            card.Add(list.Sized(height: 110).In(Anchor.FillTop, new(0, 74, 0, 0)));
        foreach (var button in (BlockButton[])[ApplyButton, ShowButton])
            card.Add(button.Sized(height: 88).In(Anchor.FillBottom, new(22, 0, 22, 26)));
        return card;
    }

    async Task OnClickApply()
    {
        if (Locked)
            return;
        using var busy = Lock();
        if (Missing is not null)
            return;
        bool canPay = await UserGlobal.EnsureEnough(Cost, Location);
        if (canPay)
            Begin();
    }

    async Task OnClickShow()
    {
        if (Locked || Missing is not { } missing)
            return;
        using var busy = Lock();
        await LeadToRequirement(missing);
    }

    static Panel CreateNumber(int level)
    {
        var number = Lettering.Outlined($"{level}", 40, Tone.Sky.Ink);
        return new Panel { With = [new BlockShape(Tone.Sky, 20, 6).Drawn()], Children = [number.On(Anchor.Center, y: 3)] }.Sized(68, 66);
    }
}
