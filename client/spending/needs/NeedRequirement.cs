/*
 * Switches between a picture tile and a text label in one column: SetData reads the player's
 * current value, if the requirement's type has one, and activates the matching view. Later
 * progress appears only after another call.
 */
namespace Corvane.Gui.Spending;

/// <summary>A tile for a requirement with the progress towards it, such as level 17 of 22. Requirements without a number are shown as text.</summary>
public sealed class NeedRequirement : UIComponent, IDataView<Requirement>
{
    readonly Need _need;
    readonly Label _words;

    public NeedRequirement(float size = 150)
    {
        _need = new("lock", size);
        _words = Lettering.Plain("", 28).Centred();
        // At the default size, the text gets 360 by 150 units.
        _words.Rect.Size = new(size * 2.4f, size);
        With = [new Column { Align = new(.5f) }];
        Children = [_need, _words];
    }

    public void SetData(Requirement data)
    {
        // Null selects the text. Zero still counts as progress: a population of 0 with 50 needed
        // uses the tile.
        int? reached = data.type switch
        {
            Requirement.Type.Level => Inventory.InstanceReadonly.level,
            Requirement.Type.Population => PlayerCity.InstanceReadonly.population,
            Requirement.Type.Prosperity => PlayerCity.InstanceReadonly.prosperity,
            _ => null,
        };
        _need.Object.Active = reached != null;
        _words.Object.Active = reached == null;
        if (reached is { } have)
        {
            _need.Picture.Sprite = data.type.GetIconSprite();
            _need.Show(have, data.value);
        }
        else
            _words.Localized(data.ToLString());
    }
}
