namespace Corvane.Gui.Farm;

/// <summary>The layer of a shop card for an object that the player can't buy yet. Shows its name and the unmet requirement.</summary>
public sealed class RequirementPanel : BaseEntityPanel
{
    readonly LText _requirementTitle = NewTitle(Tone.Off.Ink);

    /// <summary>Two types of requirements are shown as an icon with a number, all others as a sentence.</summary>
    readonly RequirementCount[] _counters =
    [
        new([Requirement.Type.Population, Requirement.Type.Prosperity], hasIcon: true),
        new([Requirement.Type.Population, Requirement.Type.Prosperity], notEqualRequirement: true),
    ];

    public RequirementPanel()
    {
        var requirement = new Panel
        {
            With = [new ShapeImage { Shape = new PlateShape(Palette.Stone, 22), TakesPointers = false }],
            Children = [.. _counters],
        };
        Children = [_requirementTitle, AtLowerEdge(requirement)];
    }

    public override void SetData(ShopEntityItemView card)
    {
        // The cards of decorations that aren't for sale show instead where the player can get them.
        Object.Active = !card.CanTake && !card.ShopData.UseCustomEntityPanel;
        if (!Object.Active)
            return;
        _requirementTitle.text = GetTitle(card);
        foreach (var counter in _counters)
            counter.SetData(card.Requirement!);
    }

    /// <summary>Shows a requirement if its type is one of some types or, with <c>notEqualRequirement</c>, if it is any other type.</summary>
    sealed class RequirementCount : UIComponent
    {
        readonly Requirement.Type[] _requirements;
        readonly bool _notEqualRequirement;
        readonly Image? _requirementIcon;
        readonly LText _requirementDesc = new(Lettering.Plain("", 30, Tone.Off.Ink));

        /// <param name="hasIcon">Whether to show an icon and a number instead of a sentence.</param>
        public RequirementCount(Requirement.Type[] requirements, bool notEqualRequirement = false, bool hasIcon = false)
        {
            _requirements = requirements;
            _notEqualRequirement = notEqualRequirement;
            this.In(Anchor.Fill, new(12, 0));
            With = [new Row { Gap = 8, Align = new(.5f) }];
            if (hasIcon)
                Object.AddChild(_requirementIcon = new Image { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(52) } });
            _requirementDesc.label.MinFontSize = 20;
            Object.AddChild(_requirementDesc);
        }

        public void SetData(Requirement requirement)
        {
            Object.Active = _requirements.Contains(requirement.type) != _notEqualRequirement;
            if (!Object.Active)
                return;
            _requirementIcon?.Sprite = requirement.type.GetIconSprite();
            _requirementDesc.text = _requirementIcon != null ? requirement.value : requirement.ToLString();
        }
    }
}
