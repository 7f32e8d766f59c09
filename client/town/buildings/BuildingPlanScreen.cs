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

    const float Margin = 28, Width = 1716, PlanWidth = 594, WellWidth = 504, Height = 328, LongestTitle = 430;

    static readonly Lkey Build = "Build";

    readonly BottomPanel _panel = new() { Rect = { Size = new(Width, 420) } };
    readonly Panel _owner = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    readonly Panel _plan = new() { With = [new ShapeImage { Shape = new BlueprintShape { Measured = .62f }, TakesPointers = false }] };
    readonly Panel _well = new() { With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 24, 7), TakesPointers = false }] };
    readonly Panel _headline = new() { With = [new Row { Gap = 14, Align = new(0, .5f) }] };
    readonly Label _heading = Lettering.Plain("", 34);
    readonly TimeLabel _time = new("", Palette.Cocoa, 30);
    readonly SimpleList _costList = new() { prefab = () => new NeedItemStackFull(106), With = [new Row { Gap = 40, Align = new(.5f) }] };
    readonly SimpleList _laterCost = new() { prefab = () => new ItemStackView(38), With = [new Row { Gap = 14, Align = new(1, .5f) }] };
    readonly SimpleList _requiredList = new() { prefab = () => new NeedRequirement(114), With = [new Row { Gap = 40, Align = new(.5f) }] };
    Panel? _level;
    EntityBehaviour? _entity;
    EntityPanelTool? _panelTool;

    protected BuildingPlanScreen()
    {
        _panel.Closing = Close;
        // Leaves space for the picture of the building, which is beside the title.
        _panel.Board.LongestText = LongestTitle;
        ApplyButton = new BlockButton(Tone.Leaf) { FontSize = 40, Clicked = () => OnClickApply().Forget() }.Localized(Build);
        ShowButton = new BlockButton(Tone.Sky) { FontSize = 40, Clicked = () => OnClickShow().Forget() }.Localized(GlobalKeys.Show);
        foreach (var row in (UIComponent[])[_costList, _requiredList])
            Place(row, Anchor.FillTop, new(0, -74), new(0, 110));
        foreach (var button in (UIComponent[])[ApplyButton, ShowButton])
            Place(button, Anchor.FillBottom, new(0, 26), new(-44, 88));
        // The heading gets the space that the price leaves. If it is too long for that, it takes two lines.
        (_heading.Align, _heading.Wraps, _heading.LineSpacing, _heading.MinFontSize) = (new(0, .5f), true, 1, 22);
        (_heading.Rect.PreferredWidth, _heading.Rect.Grow) = (0, 1);
        _headline.Add(_heading, _laterCost);
        Place(_headline, Anchor.FillTop, new(0, -8), new(-56, 60));
        Place(_well, Anchor.TopRight, new(-Margin, -30), new(WellWidth, Height));
        _well.Add(_headline, _time, _costList, _requiredList, ApplyButton, ShowButton);
        _panel.Content.Add(_owner, _plan.At(540, 30, PlanWidth, Height), _well);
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

    /// <summary>Updates the price or the requirement. Called when the player's items, town or perks have changed.</summary>
    protected abstract void Refresh();

    /// <summary>Shows the name of the building and the character who introduces it. Moves the camera so that the building stays visible.</summary>
    /// <param name="entity">The building.</param>
    /// <param name="name">The title of the panel.</param>
    /// <param name="person">The character, or null for none.</param>
    /// <param name="words">What the character says.</param>
    protected void ShowBuilding(EntityBehaviour entity, LString name, CharacterData? person, LString words)
    {
        _entity = entity;
        WorldController.Instance!.KeepInSight(entity, .62f);
        _panel.Board.Localized(name);
        _owner.Object.DestroyChildren();
        if (person == null)
            return;
        var portrait = new Portrait(App.Assets.Get<Sprite>(person.icon.guid), Color.Hex(0xF6C15E), 92);
        _owner.Add(portrait.At(26, 62), words.ToSpeech(212, 27).At(232, 150));
        _owner.Children[1].Rect.Pivot = new(0, .5f);
    }

    /// <summary>Shows a picture of the future building, and what it will give.</summary>
    /// <param name="picture">The name of the picture.</param>
    /// <param name="gains">The icons and amounts of what the building will give. The first entry is shown larger.</param>
    protected void ShowPlan(string picture, IEnumerable<(string Icon, int Amount)> gains) => ShowPlan(Icons.Image(picture, PictureSize), gains);

    /// <inheritdoc cref="ShowPlan(string, IEnumerable{ValueTuple{string, int}})"/>
    /// <param name="house">The picture, which must be as wide as <see cref="PictureSize"/>.</param>
    /// <param name="gains">The icons and amounts of what the building will give. The first entry is shown larger.</param>
    protected void ShowPlan(UIComponent house, IEnumerable<(string Icon, int Amount)> gains)
    {
        _plan.Object.DestroyChildren();
        Place(house, Anchor.Bottom, new(-104, 8));
        _plan.Add(house);
        house.Object.Scale = Vector3.Zero;
        house.Object.ScaleTo(1, .2f, Ease.OutBack).InRealTime().After(.12f);
        float top = 90;
        foreach (var (icon, amount) in gains)
        {
            bool isFirst = top == 90;
            var pill = new Pill(isFirst ? 66 : 54, new Amount(icon, $"+{amount}", isFirst ? 42 : 34));
            Place(pill, Anchor.TopRight, new(-24, -top));
            _plan.Add(pill);
            top += 92;
        }
    }

    /// <summary>Shows the price, or the unmet requirement if there is one.</summary>
    /// <param name="heading">The text above the price, such as "Upgrade".</param>
    /// <param name="time">The duration of the construction. Zero hides it.</param>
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
        // The button shows the price in coins or diamonds. If the price has no other items, there is room for a larger time label.
        bool isAlone = missing is null && _costList.itemsCount == 0;
        if (isAlone)
            Place(_time, Anchor.Top, new(0, -98));
        else
            Place(_time, Anchor.TopRight, new(-28, missing is null ? -18 : -70));
        _time.Object.Scale = new(isAlone ? 1.8f : 1);
    }

    /// <summary>Shows a text instead of the price, for a building that has reached its last level.</summary>
    protected void ShowNeeds(LString words)
    {
        _heading.Localized(words);
        foreach (var part in (UIComponent[])[_time, _laterCost, _costList, _requiredList, ApplyButton, ShowButton])
            part.Object.Active = false;
    }

    /// <summary>Shows the current level beside the name, and the next level beside the picture of the building.</summary>
    /// <param name="level">The current level. 0 isn't shown.</param>
    /// <param name="hasNext">Whether there is a next level.</param>
    protected void ShowLevel(int level, bool hasNext)
    {
        _level.DestroyObject();
        _level = level > 0 ? CreateNumber(level) : null;
        if (_level != null)
        {
            Place(_level, Anchor.Right with { Pivot = new(.5f) }, new(22, 4));
            _panel.Board.Add(_level);
        }
        if (!hasNext)
            return;
        var next = CreateNumber(level + 1);
        Place(next, Anchor.TopRight with { Pivot = new(.5f) }, new(-14, -4));
        _plan.Add(next);
    }

    /// <summary>Called when the player has accepted the offer and can pay. Closes the panel with the result true.</summary>
    protected virtual void Begin() => CloseWithResult(true);

    /// <summary>Shows the player how to meet a requirement.</summary>
    protected virtual Task LeadToRequirement(Requirement missing) => PopulationLimitScreen.ShowRequiredTutorial(missing);

    protected static void Place(UIComponent thing, Anchor anchor, Vector2 position, Vector2 size = default)
    {
        thing.Rect.Anchor = anchor;
        thing.Rect.Position = position;
        if (size != default)
            thing.Rect.Size = size;
    }

    async Task OnClickApply()
    {
        if (Locked)
            return;
        using var busy = Lock();
        if (Missing is null && await UserGlobal.EnsureEnough(Cost, Location))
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
        Place(number, Anchor.Center, new(0, 3));
        return new()
        {
            With = [new ShapeImage { Shape = new BlockShape(Tone.Sky, 20, 6), TakesPointers = false }],
            Rect = { Size = new(68, 66) },
            Children = [number]
        };
    }
}
