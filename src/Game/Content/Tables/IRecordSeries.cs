namespace Halyard.Game.Content.Tables;

/// <summary>A table row that stands for several records, such as the levels of a skill.</summary>
internal interface IRecordSeries
{
    IEnumerable<ContentInfo> GetRecords();
}
