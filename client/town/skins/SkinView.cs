using Corvane.Events;

namespace Corvane.Gui.Town;

/// <summary>A skin on the <see cref="SkinScreen"/>. <c>SkinData</c> is null for the building without a skin.</summary>
/// <remarks><c>SeasonAward</c> is the season's award that unlocks the skin, or null if the skin isn't locked.</remarks>
public sealed record SkinViewData(
    CitySlotSkinData? SkinData, AssetReferenceGameObject View, LString Name, SeasonPassProgress.SearchAwardData? SeasonAward = null)
{
    public SkinViewData(CitySlotSkinData skin, SeasonPassProgress.SearchAwardData? seasonAward = null) : this(skin, skin.view, skin.caption, seasonAward) { }

    public bool IsLocked => SeasonAward != null;
}

/// <summary>A card with a skin, which hangs on a rail. It swings when it is selected.</summary>
public sealed class SkinView : UIComponent
{
    public const float Width = 330, Height = 400;

    static readonly Lkey Season = "Season prize";

    /// <summary>Contains everything, so that the card can swing without moving the area that receives its clicks.</summary>
    readonly Panel _hanger;
    readonly ShapeImage _card = new() { TakesPointers = false };

    /// <param name="lean">The angle of the card, in degrees. Once the card has been selected, it hangs straight.</param>
    /// <param name="isWorn">Whether the building has this skin now. The card then has a check mark.</param>
    public SkinView(SkinViewData data, float lean, bool isWorn, Action clicked)
    {
        Data = data;
        SeasonButton = new BlockButton(Tone.Honey, radius: 22) { FontSize = 27, IgnoresDoubleClicks = true, Clicked = () => ShowSeason().Forget() }
            .Localized(Season);
        var name = Lettering.Plain("", 28).Localized(data.Name).Centred();
        var check = Badge.Check(27);
        // A locked skin has the button in place of its name.
        SeasonButton.Object.Active = data.IsLocked;
        name.Object.Active = !data.IsLocked;
        check.Object.Active = isWorn;
        _card.Add(
            CreatePicture(data).On(Anchor.Center, y: 27),
            name.Sized(Width - 30, 64).On(Anchor.Bottom, y: 44),
            SeasonButton.Sized(Width - 34, 66).On(Anchor.Bottom, y: 42),
            check.On(Anchor.TopRight, 12, 14));
        _hanger = new()
        {
            // The card swings around the rail at its upper edge.
            Rect = { Anchor = Anchor.Fill with { Pivot = new(.5f, 1) } },
            Object = { Angles = new(0, 0, lean) },
            Children = [new HookShape(220).Drawn().Sized(220, 78).In(Anchor.Top), _card.In(Anchor.Fill, new(0, 70, 0, 8))]
        };
        this.Sized(Width, Height);
        With = [new TouchArea(), new Button { Clicked = clicked }];
        Children = [_hanger];
        Paint();
    }

    public SkinViewData Data { get; }

    /// <summary>The button that leads to the season's award with this skin.</summary>
    public BlockButton SeasonButton { get; }

    public bool IsSelected
    {
        get;
        set
        {
            if (value && !field)
                _hanger.Animate(0, 1, .7f, Swing, Ease.Linear).InRealTime();
            field = value;
            Paint();
        }
    }

    static ShapeImage CreatePicture(SkinViewData data)
    {
        var picture = new EntityImage { scaleHeight = true }.Sized(268, 268);
        picture.Set(data.View);
        var plate = new PlateShape(Color.Hex(0xEFF5D4), 108).Drawn().Sized(216, 216);
        plate.Add(picture);
        if (data.IsLocked)
        {
            picture.image.InGrey();
            plate.Add(Icons.Image("lock", 96));
        }
        return plate;
    }

    /// <summary>Closes the screen and shows the season's award with this skin.</summary>
    Task ShowSeason() => ScreenController.LeaveFor(() =>
        GameSceneSeasonPass.Get() is { } season && Data.SeasonAward is { } award ? season.ShowMissingAward(award) : Task.CompletedTask);

    /// <summary>Sets the angle of the card at a time from 0 to 1. The swings get smaller, until the card hangs straight.</summary>
    void Swing(float time)
    {
        const float largestAngle = 5, swings = 2;
        _hanger.Object.Angles = new(0, 0, largestAngle * MathF.Sin(time * swings * MathF.Tau) * (1 - time));
    }

    /// <summary>Colours the card. It has a green ring while it is selected, and is grey if the skin is locked.</summary>
    void Paint()
    {
        var tone = Data.IsLocked ? Tone.Off with { Face = Tone.Off.Light } : Palette.Card;
        _card.Shape = new BlockShape(IsSelected ? tone with { Lip = Tone.Leaf.Lip } : tone, 28, 8) { Ring = IsSelected ? Tone.Leaf.Face : null };
    }
}
