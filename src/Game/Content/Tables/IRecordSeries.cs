namespace Halyard.Game.Content.Tables;

/// <summary>A line of a table that stands for several records, such as the levels of a skill.</summary>
internal interface IRecordSeries
{
    IEnumerable<ContentInfo> GetRecords();
}
