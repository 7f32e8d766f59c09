/*
 * Pairs each Variant field, which holds the configured reference, with a property that resolves it
 * to the building's record by calling ToVariant. Code reaches the properties through
 * GlobalConfigs.entities. A new building needs both members, with the same record type in each.
 */
namespace Corvane;

/// <summary>The farm buildings that code refers to directly.</summary>
public class CommonEntities
{
    public Variant<BuildingData> barnVariant;
    public Variant<BuildingData> lisaHouseVariant;
    /// <summary>
    /// The type argument sets what the property can return without a cast: ProductionBuildingData
    /// here, ManufactureData for the two feed mills, and plain BuildingData for the barn, Lisa's
    /// house and the apple tree.
    /// </summary>
    public Variant<ProductionBuildingData> fieldVariant;
    public Variant<BuildingData> appleTreeVariant;
    public Variant<ManufactureData> feedMillVariant;
    public Variant<ManufactureData> bigFeedMillVariant;
    public Variant<ProductionBuildingData> chickenCoopVariant;
    public Variant<ProductionBuildingData> cowshedVariant;
    public Variant<ProductionBuildingData> lamaFarmVariant;
    public Variant<ProductionBuildingData> pigFarmVariant;
    public Variant<ProductionBuildingData> bakeryVariant;
    public Variant<ProductionBuildingData> milkFactoryVariant;
    public Variant<ProductionBuildingData> sugarFactoryVariant;
    public Variant<ProductionBuildingData> beverageFactoryVariant;
    public Variant<ProductionBuildingData> snackFactoryVariant;

    /// <summary>
    /// Each read calls ToVariant again, as nothing is stored here. The ! has no effect at run time:
    /// if the call returns null, the caller gets that null despite the non-nullable type.
    /// CommonTales exposes the result of the same call as nullable.
    /// </summary>
    public BuildingData barn => barnVariant.ToVariant()!;
    public BuildingData lisaHouse => lisaHouseVariant.ToVariant()!;
    public ProductionBuildingData field => fieldVariant.ToVariant()!;
    public BuildingData appleTree => appleTreeVariant.ToVariant()!;
    public ManufactureData feedMill => feedMillVariant.ToVariant()!;
    public ManufactureData bigFeedMill => bigFeedMillVariant.ToVariant()!;
    public ProductionBuildingData chickenCoop => chickenCoopVariant.ToVariant()!;
    public ProductionBuildingData cowshed => cowshedVariant.ToVariant()!;
    public ProductionBuildingData lamaFarm => lamaFarmVariant.ToVariant()!;
    public ProductionBuildingData pigFarm => pigFarmVariant.ToVariant()!;
    public ProductionBuildingData bakery => bakeryVariant.ToVariant()!;
    public ProductionBuildingData milkFactory => milkFactoryVariant.ToVariant()!;
    public ProductionBuildingData sugarFactory => sugarFactoryVariant.ToVariant()!;
    public ProductionBuildingData beverageFactory => beverageFactoryVariant.ToVariant()!;
    public ProductionBuildingData snackFactory => snackFactoryVariant.ToVariant()!;
}
