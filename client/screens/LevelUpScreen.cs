/*
 * Shows the level reached, up to three things it opens and the gifts, with turning rays, a ribbon
 * and confetti. The constructor builds the fixed parts once, Setup fills the panel for one level,
 * and PlayOpenAnim animates the result. The list of cards links the two: AddCard and AddGift
 * append to it and the animation goes through it in that order, so Setup has to run first. OnClose
 * stops the rays.
 */
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui;

/// <summary>Celebrates a new level: what it opens, and its gift.</summary>
public sealed class LevelUpScreen : UIScreen, IScreenSetup<LevelUpScreen.Data>
{
    public static readonly Lkey MaxLevel = "Highest level";
    static readonly Lkey LevelUp = "Level up!";
    static readonly Lkey NewInYourTown = "New in your town";
    static readonly Lkey Gift = "Gift";
    static readonly Lkey Hooray = "Hooray!";

    static readonly Color[] Paper = [Tone.Leaf.Face, Tone.Sky.Face, Tone.Honey.Face, Tone.Berry.Face, Tone.Plum.Face, Palette.White];

    readonly Image _rays = Icons.Image("fx-rays", 2400), _star = Icons.Image("exp", 470);
    readonly Ribbon _ribbon = new(LevelUp.ToString(), Tone.Berry, 64, 640);
    readonly WoodPanel _panel = new() { Rect = { Size = new(1060, 430), Position = new(0, -196) } };
    readonly Label _level = Lettering.Outlined("", 170, Tone.Honey.Ink);
    readonly List<UIComponent> _cards = [];
    Tween? _turn;

    public LevelUpScreen()
    {
        _rays.Color = Color.Hex(0xFFF1C4, .5f);
        _rays.Rect.Position = _star.Rect.Position = new(0, 286);
        _level.Rect.Position = new(0, -14);
        // As a child of the star, the number grows with it when the star pops.
        _star.Object.AddChild(_level);
        _ribbon.Rect.Position = new(0, 22);
        var done = new BlockButton(Tone.Leaf, Hooray.ToString(), 30) { FontSize = 46, Clicked = Close, Rect = { Size = new(400, 112), Position = new(0, -420) } };
        fade = new() { Color = Color.White.Fade(0), Rect = { Anchor = Anchor.Fill, Margins = 0 } };
        Children = [fade, new Image { Color = Color.Hex(0xC98A2E, .45f), Rect = { Anchor = Anchor.Fill, Margins = 0 } }, _rays, Person("lisa", -760), Person("sam", 760), _panel, _star, _ribbon, done];
    }

    /// <param name="level">The new one.</param>
    /// <param name="gifts">What the player has got for it.</param>
    public readonly record struct Data(int level, IReadOnlyList<ItemStack> gifts);

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    public Task Setup(Data data)
    {
        _level.Text = $"{data.level}";
        // The old cards are destroyed next. If they stayed in the list, PlayOpenAnim would scale
        // them and FillPanel would count them.
        _cards.Clear();
        _panel.Content.Object.DestroyChildren();
        FillPanel(data.level, data.gifts);
        return Task.CompletedTask;
    }

    protected internal override async Task OnClose()
    {
        await base.OnClose();
        // The tween repeats, so it has to be stopped here. It is null if the opening animation
        // hasn't run.
        _turn?.Kill();
    }

    protected override void OnPlaySound(SoundEvent sound)
    {
        if (sound == SoundEvent.OnOpen)
            SoundConfig.levelup.PlayOnce();
    }

    protected override Task PlayCloseAnim() => Task.CompletedTask;

    protected override Task PlayOpenAnim()
    {
        _star.Pop();
        // A full turn ends at the angle where it began, and the linear easing keeps the speed
        // even, so the repeat shows no jump.
        _turn = this.Animate(0, 360, 20, angle => _rays.Object.Angles = new(0, 0, angle), Ease.Linear).InRealTime().Repeat();
        _ribbon.Object.Scale = new(0, 1, 1);
        _ribbon.Object.ScaleTo(1, .3f, Ease.OutBack).InRealTime().After(.15f);
        for (int i = 0; i < _cards.Count; i++)
        {
            // Hide the card now, because its tween starts only after the delay. The delays grow by
            // 0.08 s per card: the first starts at 0.3 s, the fourth at 0.54 s.
            _cards[i].Object.Scale = Vector3.Zero;
            _cards[i].Object.ScaleTo(1, .35f, Ease.OutBack).InRealTime().After(.3f + i * .08f);
        }
        for (int i = 0; i < 60; i++)
            Scatter();
        return Task.CompletedTask;
    }

    void FillPanel(int level, IReadOnlyList<ItemStack> gifts)
    {
        var row = new Panel { With = [new Row { Gap = 18, Align = new(.5f) }], Rect = { Anchor = Anchor.FillTop, Size = new(0, 206), Position = new(0, -124) } };
        // FindNews yields buildings first, then houses, then recipes, and stops after three.
        // Recipes get a card only if the first two groups leave room.
        foreach (var (icon, name) in FindNews(level).Take(3))
            row.Object.AddChild(AddCard(icon, name));
        if (gifts.Count > 0)
            row.Object.AddChild(AddGift(gifts));
        // All gifts share one card, so the title needs a second card if there are gifts, or one
        // card if there are none. With gifts but no news, 1 > 1 is false and the title is left
        // out.
        if (_cards.Count > Math.Min(1, gifts.Count))
        {
            var title = Lettering.Plain(NewInYourTown.ToString(), 30, Palette.Mocha);
            title.Rect.Anchor = Anchor.Top;
            title.Rect.Position = new(0, -76);
            _panel.Content.Object.AddChild(title);
        }
        _panel.Content.Object.AddChild(row);
    }

    Panel AddCard(string icon, LString name)
    {
        var label = Lettering.Plain(name.ToString(), 27);
        label.MinFontSize = 18;
        label.Rect.Anchor = Anchor.Bottom;
        label.Rect.Size = new(168, 40);
        label.Rect.Position = new(0, 16);
        var picture = Icons.Image(icon, 132);
        picture.Rect.Position = new(0, 26);
        var card = new Panel { With = [new ShapeImage { Shape = new BlockShape(new(Palette.White, Palette.White, Palette.Crust, Palette.Cocoa), 24, 7) }], Rect = { Size = new(184, 202) }, Children = [picture, label] };
        _cards.Add(card);
        return card;
    }

    Panel AddGift(IReadOnlyList<ItemStack> gifts)
    {
        var things = new Panel { With = [new Row { Gap = 26, Align = new(.5f) }] };
        foreach (var stack in gifts.Take(3))
            things.Object.AddChild(new Panel { With = [new Column { Gap = 2, Align = new(.5f) }], Children = [Icons.Image(stack.GetIcon(), 96), Lettering.Plain($"{stack.amount:N0}", 32)] });
        // The width follows the number of gifts shown: 122 for each, which is the picture of 96
        // and the gap of 26, plus 48 for the padding on both sides. Two gifts give 292, three or
        // more give 414.
        var card = new Panel
        {
            With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 24 } }, new Column { Gap = 2, Align = new(.5f), Padding = new(24, 10) }],
            Rect = { Size = new(Math.Min(3, gifts.Count) * 122 + 48, 202) },
            Children = [Lettering.Plain(Gift.ToString(), 27, Palette.Mocha), things],
        };
        _cards.Add(card);
        return card;
    }

    /// <summary>Buildings and recipes that open with the level.</summary>
    static IEnumerable<(string Icon, LString Name)> FindNews(int level)
    {
        foreach (var building in GameData.All<BuildingData>())
            if (building is not DecorData && building.perInstanceData is [var first, ..] && first.requiredLevel == level)
                yield return (building.icon.guid, building.caption);
        // A house counts as new at the higher of its own level and that of its place: with 5 and 8
        // it is announced at 8 only. Places beyond the player's last district are skipped.
        foreach (var place in GameData.All<CityBuildingInstanceData>())
            if (place.DistrictId <= PlayerCity.InstanceReadonly.lastDistrict && place.SlotData is CityBuildingSlotData { levels: [var lot, ..] } house && Math.Max(lot.requiredLevel, place.requiredLevel) == level)
                yield return (house.mainView.guid, house.caption);
        foreach (var recipes in GameData.All<BuildingRecipesData>())
            foreach (var recipe in recipes.elements)
                if (recipe.level == level && recipe.rewards[0].item is { } item)
                    yield return (item.icon.guid, item.caption);
    }

    static Image Person(string name, float x)
    {
        var person = Icons.Image(name, 620);
        person.Rect.Anchor = Anchor.Bottom;
        person.Rect.Position = new(x, -150);
        return person;
    }

    /// <summary>A piece of confetti, from above and turning.</summary>
    void Scatter()
    {
        var random = Random.Shared;
        // The pieces are added after the button and may lie over it, so they must not take the
        // pointer.
        var piece = new Image { Color = Paper[random.Next(Paper.Length)], TakesPointers = false, Rect = { Size = new(12 + random.Next(10), 14 + random.Next(10)) } };
        Object.AddChild(piece);
        float x = random.Next(-960, 960), drift = random.Next(-90, 90), turns = random.Next(-900, 900);
        piece.Rect.Position = new(x, 700);
        // The piece waits at height 700 for up to 1.2 s, then falls from 640 to -660 within 2.6 to
        // 4.6 s. The sine runs to 7 radians, so it sways sideways a little more than one full
        // wave. It is destroyed at the end, or each opening would leave 60 more behind.
        piece.Animate(0, 1, 2.6f + random.NextSingle() * 2, way =>
        {
            piece.Rect.Position = new(x + drift * MathF.Sin(way * 7), 640 - way * 1300);
            piece.Object.Angles = new(0, 0, turns * way);
        }, Ease.Linear).InRealTime().After(random.NextSingle() * 1.2f).OnEnd(_ => piece.DestroyObject());
    }
}
