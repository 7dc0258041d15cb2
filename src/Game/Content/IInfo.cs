namespace Halyard.Game.Content;

/// <summary>A content record. Its name is unique among all kinds of records.</summary>
public interface IInfo
{
    string GetName();
}
