using System.ComponentModel;

namespace Corvane;

/// <summary>Identifies an experiment and one of its groups.</summary>
[TypeConverter(typeof(ExperimentConverter))]
public enum ExperimentId : ulong
{
    None = 0,
}
