namespace Corvane.Gui.Farm;

/// <summary>The layer of a shop card for an object that the player can't buy yet. Shows its name and the unmet requirement.</summary>
public sealed class RequirementPanel : BaseEntityPanel
{
    /// <summary>The types of requirements that are shown as an icon with a number. All others are shown as a sentence.</summary>
    static readonly Requirement.Type[] Numbers = [Requirement.Type.Population, Requirement.Type.Prosperity];

    readonly LText _requirementTitle = NewTitle(Tone.Off.Ink);

    /// <summary>A row with an icon and a number, and one with a sentence. Only the one that suits the requirement is visible.</summary>
    readonly RequirementCount[] _counters = [new(Numbers), new(Numbers, notEqualRequirement: true)];

    public RequirementPanel()
    {
        var requirement = new Panel { With = [new PlateShape(Palette.Stone, 22).Drawn()], Children = [.. _counters] };
        Children = [_requirementTitle, AtLowerEdge(requirement)];
    }

    public override void SetData(ShopEntityItemView card)
    {
        // For decorations that aren't for sale, SeasonPassPanel shows where the player can get them.
        Object.Active = !card.CanTake && !card.ShopData.UseCustomEntityPanel;
        if (!Object.Active)
            return;
        _requirementTitle.text = GetTitle(card);
        foreach (var counter in _counters)
            counter.SetData(card.Requirement!);
    }

    /// <summary>Shows a requirement of one of the given types as an icon with a number.</summary>
    sealed class RequirementCount : UIComponent
    {
        readonly Requirement.Type[] _requirements;
        readonly bool _notEqualRequirement;
        readonly Image? _requirementIcon;
        readonly LText _requirementDesc = new(Lettering.Plain("", 30, Tone.Off.Ink).Shrinking(20));

        /// <param name="notEqualRequirement">Whether to show requirements of all other types instead, as a sentence without an icon.</param>
        public RequirementCount(Requirement.Type[] requirements, bool notEqualRequirement = false)
        {
            _requirements = requirements;
            _notEqualRequirement = notEqualRequirement;
            this.In(Anchor.Fill, new(12, 0));
            With = [new Row { Gap = 8, Align = new(.5f) }];
            if (!notEqualRequirement)
                this.Add(_requirementIcon = new Image { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(52) } });
            this.Add(_requirementDesc);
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
