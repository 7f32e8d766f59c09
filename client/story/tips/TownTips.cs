using Corvane.Modules;
using Corvane.Town;

namespace Corvane.Story;

/// <summary>About somebody's house. Meylin looks after those.</summary>
public abstract class HouseTip(TipData data, CharacterData owner, int district) : Tip(data)
{
    protected CityBuildingBehaviour? House { get; } = GameScenePlayerCity.Get()?.GetCharacterBuilding(CityBuildingType.House, district, owner);

    protected override CharacterData CharacterData => GlobalConfigs.Instance.characters.meylin;
}

/// <summary>A house is finished, and still stands behind its scaffolding.</summary>
/// <param name="data">When it is said.</param>
/// <param name="text">What.</param>
/// <param name="character">Who lives there.</param>
/// <param name="district">Where.</param>
/// <param name="level">Of the house, before it is uncovered.</param>
public sealed class TipScaffoldCityRemove(TipData data, LString text, CharacterData character, int district, int level) : HouseTip(data, character, district)
{
    public override bool IsActual => base.IsActual && House is { } house && level >= house.clientLevel;

    public override bool CanShow => House is { CanFinishBuild: true } house && house.clientLevel == level;

    public override Task Show() => ShowAtCrossroad(text);
}

/// <summary>Ray's house may grow.</summary>
public sealed class TipHouseProsperity(TipData data) : HouseTip(data, GlobalConfigs.Instance.characters.ray, district: 0)
{
    public override bool IsActual => base.IsActual && House is { clientLevel: < 2 };

    public override bool CanShow => House is { CanUpgradeNow: true, upgradeInProgress: false } house && Inventory.InstanceReadonly.Enough(house.levelData.cost);

    public override Task Show() => ShowCharacter(TipTexts.HouseProsperity, House!.Object, Pivot.bottomLeft);
}

/// <summary>Victoria could move in.</summary>
public sealed class TipCottageProsperity(TipData data) : HouseTip(data, GlobalConfigs.Instance.characters.victoria, district: 1)
{
    public override bool IsActual => base.IsActual && House is { isBuilt: false };

    public override bool CanShow => House is { isBuilt: false, upgradeInProgress: false, Interactable: true, Missing: null };

    public override Task Show() => ShowCharacter(TipTexts.CottageProsperity, House!.Object, Pivot.bottomLeft);
}
