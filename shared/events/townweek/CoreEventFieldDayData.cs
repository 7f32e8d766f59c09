namespace Corvane;

/// <summary>A day of the town week that rewards work in the fields.</summary>
public class CoreEventFieldDayData : CoreEventDayData
{
    public DayData dayData = new();

    public float Koef => dayData.koef;
    public CultureData[] Cultures => dayData.cultures;

    public override List<CoreEventBehaviour.Base> Behaviours => [new CoreEventBehaviour.FieldCrop(), new CoreEventBehaviour.FieldHarvest()];

    public class DayData
    {
        /// <summary>The seconds of growing time for which the player gets one point at the harvest. Sowing brings half as many points.</summary>
        public float koef = 2.5f;

        /// <summary>The crops whose points don't depend on their growing time.</summary>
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
