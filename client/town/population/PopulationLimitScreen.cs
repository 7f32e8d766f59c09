using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Story;
using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>Explains that the level, population or prosperity is too low. Leads to a building or district that increases population or prosperity.</summary>
public sealed partial class PopulationLimitScreen : UIScreen, IScreenSetup<Requirement>, IScreenSetup<(Requirement, PopulationLimitScreen.Character)>
{
    static readonly Lkey Prosperity = "That takes more hearts. Cafés and schools bring them.";
    static readonly Lkey Population = "More people, please! There's room for them here.";
    static readonly Lkey<int> Level = "That comes at level [0]. Sow, bake and complete orders, and you will soon be there.";

    readonly TownSign _sign = new() { Rect = { Anchor = Anchor.Top with { Pivot = new(.5f) }, Position = new(0, 34) } };
    readonly Panel _advice = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    readonly Panel _target = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    int _requiredLevel, _requiredProsperity, _requiredPopulation;

    public PopulationLimitScreen()
    {
        ShowButton.Clicked = () => OnClickShow().Forget();
        var window = new Popup("", 1080, 660) { Closing = Close, Rect = { Position = new(0, -60) } };
        window.Board.Object.Active = false;
        window.Content.Add(_advice, new Panel
        {
            With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 28, 8), TakesPointers = false }],
            Rect = { Anchor = Anchor.FillBottom, Position = new(0, 40), Size = new(-100, 232) },
            Children = [_target, ShowButton],
        });
        window.Add(_sign);
        Children = [window];
    }

    /// <summary>The character who explains the requirement.</summary>
    public enum Character
    {
        Meylin = 0,

        /// <summary>The character who runs the shops of events.</summary>
        Vova = 1,
    }

    /// <summary>Leads to a building or district that increases population or prosperity, or closes the screen if the player's level is too low.</summary>
    public BlockButton ShowButton { get; } = new(Tone.Sky, radius: 30)
    {
        FontSize = 46,
        Rect = { Anchor = Anchor.Right, Position = new(-36, 4), Size = new(330, 116) }
    };

    /// <summary>Returns whether the screen can explain at least one of the requirements.</summary>
    public static bool CanShow(Requirement? chain) =>
        chain?.Any(one => one.type is Requirement.Type.Level or Requirement.Type.Population or Requirement.Type.Prosperity) == true;

    public Task Setup(Requirement data) => Setup((data, Character.Meylin));

    public Task Setup((Requirement, Character) data)
    {
        (_requiredLevel, _requiredProsperity, _requiredPopulation) = (0, 0, 0);
        foreach (var one in data.Item1)
            _ = one.type switch
            {
                Requirement.Type.Level => _requiredLevel = one.value,
                Requirement.Type.Population => _requiredPopulation = one.value,
                Requirement.Type.Prosperity => _requiredProsperity = one.value,
                _ => 0,
            };
        ShowMissing(data.Item2);
        ShowTarget();
        return Task.CompletedTask;
    }

    /// <summary>Shows one unmet requirement. The player's level comes first, because it is needed to meet the others.</summary>
    void ShowMissing(Character character)
    {
        var city = PlayerCity.InstanceReadonly;
        if (_requiredLevel > 0)
        {
            _sign.Show("exp", _requiredLevel, LString.Empty);
            ShowAdvice(character, Level[_requiredLevel]);
        }
        else if (_requiredProsperity > 0)
        {
            _sign.Show("prosperity", _requiredProsperity, LString.Empty);
            ShowAdvice(character, Prosperity);
        }
        else
        {
            _sign.Show("population", city.population, GlobalKeys.PlusValue[_requiredPopulation - city.population]);
            ShowAdvice(character, Population);
        }
    }

    void ShowAdvice(Character character, LString words)
    {
        _advice.Object.DestroyChildren();
        var portrait = new Portrait(App.Assets.Get<Sprite>(character == Character.Meylin ? "meylin" : "jeff"), Color.Hex(0x9ED3E8), 88);
        var bubble = words.ToSpeech(600, 32).At(300, 216);
        bubble.Rect.Pivot = new(0, .5f);
        _advice.Add(portrait.At(76, 128), bubble);
    }

    void ShowTarget()
    {
        _target.Object.DestroyChildren();
        var target = _requiredLevel > 0 ? null : FindTarget(isProsperity: _requiredProsperity > 0);
        ShowButton.Localized(target == null ? GlobalKeys.Ok : GlobalKeys.Show);
        ShowButton.Glyph = target == null ? null : "map";
        if (_requiredLevel > 0)
            _target.Add(new ExpView().At(116, 80));
        if (target == null)
            return;
        var house = target as CityBuildingBehaviour;
        var picture = house == null ? Icons.Image("scissors", 170) : Icons.Image(house.GetViewForLevel(house.clientLevel).guid, 250);
        var background = new ShapeImage { Shape = new PlateShape(Color.Hex(0xEFF5D4), 98), TakesPointers = false, Rect = { Size = new(196) } };
        background.Rect.Anchor = picture.Rect.Anchor = Anchor.Left with { Pivot = new(.5f) };
        (background.Rect.Position, picture.Rect.Position) = (new(160, 4), new(160, 12));
        var name = Lettering.Plain("", 34).Localized(house == null ? target.GetName() : house.slotData.caption).At(318, 26, 262, 86);
        (name.Wraps, name.Align, name.LineSpacing, name.MinFontSize) = (true, new(0, .5f), 1.05f, 24);
        _target.Add(background, picture, name);
        if (house?.profileSlot.GetProfitInfo()
            .FirstOrDefault(gain => gain.type == (_requiredProsperity > 0 ? Requirement.Type.Prosperity : Requirement.Type.Population)) is { value: > 0 } gain)
            _target.Add(
                new Pill(66, new Amount(_requiredProsperity > 0 ? "prosperity" : "population", $"+{gain.value}", 42)) { Color = Palette.Butter }.At(318, 120));
    }

    async Task OnClickShow()
    {
        if (_requiredLevel > 0 || FindTarget(isProsperity: _requiredProsperity > 0) == null)
        {
            Close();
            return;
        }
        using var busy = Lock();
        await TutorialSystem.Start(_requiredProsperity > 0 ? ProsperityTutorial : PopulationTutorial);
    }
}
