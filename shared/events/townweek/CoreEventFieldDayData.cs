namespace Corvane;

/// <summary>A day that rewards work in the fields.</summary>
public class CoreEventFieldDayData : CoreEventDayData
{
    public DayData dayData = new();

    public float Koef => dayData.koef;
    public CultureData[] Cultures => dayData.cultures;

    public override List<CoreEventBehaviour.Base> Behaviours => [new CoreEventBehaviour.FieldCrop(), new CoreEventBehaviour.FieldHarvest()];

    public class DayData
    {
        /// <summary>Seconds of growth for a point.</summary>
        public float koef = 2.5f;

        /// <summary>Crops with points of their own.</summary>
        public CultureData[] cultures = [];
    }

    public class CultureData
    {
        public FileId cultureRecipeId;
        public int receivePoints;

        public int ReceivePoints => receivePoints;

        public bool Check(RecipeData recipe) => recipe.fileId == cultureRecipeId;
    }
}
