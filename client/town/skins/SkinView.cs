using Corvane.Kit;

namespace Corvane.Gui.Town;

/// <summary>A skin on the <see cref="SkinScreen"/>.</summary>
/// <param name="SkinData">The skin. Null for the building without a skin.</param>
/// <param name="View">The model to show.</param>
/// <param name="Name">The displayed name.</param>
/// <param name="SeasonAward">The season's award that unlocks the skin, or null if the skin isn't locked.</param>
public sealed record SkinViewData(
    CitySlotSkinData? SkinData, AssetReferenceGameObject View, LString Name, SeasonPassProgress.SearchAwardData? SeasonAward = null)
{
    public bool IsLocked => SeasonAward != null;
}

/// <summary>A card with a skin, which hangs on a rail. It swings when it is selected.</summary>
public sealed class SkinView : UIComponent
{
    public const float Width = 330, Height = 400;

    static readonly Lkey Season = "Season prize";

    readonly Panel _hanger;
    readonly ShapeImage _card = new() { TakesPointers = false };
    readonly UIComponent _worn = Badge.Check(27);

    /// <param name="data">The skin.</param>
    /// <param name="lean">The angle of the card, in degrees.</param>
    /// <param name="isWorn">Whether the building has this skin now.</param>
    /// <param name="clicked">Called when the player clicks the card.</param>
    public SkinView(SkinViewData data, float lean, bool isWorn, Action clicked)
    {
        Data = data;
        var picture = new EntityImage { scaleHeight = true, Rect = { Size = new(268) } };
        picture.Set(data.View);
        _worn.Object.Active = isWorn;
        SeasonButton = new BlockButton(Tone.Honey, radius: 22)
        {
            FontSize = 27,
            IgnoresDoubleClicks = true,
            Object = { Active = data.IsLocked }
        }.Localized(Season);
        var name = Lettering.Plain("", 28).Localized(data.Name).Centred();
        name.Object.Active = !data.IsLocked;
        _hanger = new() { Rect = { Anchor = Anchor.Fill, Margins = 0, Pivot = new(.5f, 1) }, Object = { Angles = new(0, 0, lean) } };
        _hanger.Add(
            new ShapeImage { Shape = new HookShape(220), TakesPointers = false }.Around(Width / 2, 39, 220, 78),
            new Panel { With = [_card] }.At(0, 70, Width, 322),
            new ShapeImage { Shape = new PlateShape(Color.Hex(0xEFF5D4), 108), TakesPointers = false }.Around(Width / 2, 204, 216, 216),
            picture.Around(Width / 2, 204));
        if (data.IsLocked)
        {
            (picture.image.Material, picture.image.Color) = (Grey.Material, Color.White.Fade(.5f));
            _hanger.Add(Icons.Image("lock", 96).Around(Width / 2, 204));
        }
        _hanger.Add(name.Around(Width / 2, 348, Width - 30, 64), SeasonButton.Around(Width / 2, 350, Width - 34, 66), _worn.Around(Width - 12, 84));
        Rect.Size = new(Width, Height);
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
                _hanger.Animate(0, 1, .7f, time => _hanger.Object.Angles = new(0, 0, 5 * MathF.Sin(time * 2 * MathF.Tau) * (1 - time)), Ease.Linear)
                    .InRealTime();
            field = value;
            Paint();
        }
    }

    void Paint()
    {
        var tone = Data.IsLocked ? Tone.Off with { Face = Tone.Off.Light } : Palette.Card;
        _card.Shape = new BlockShape(IsSelected ? tone with { Lip = Tone.Leaf.Lip } : tone, 28, 8) { Ring = IsSelected ? Tone.Leaf.Face : null };
    }
}
