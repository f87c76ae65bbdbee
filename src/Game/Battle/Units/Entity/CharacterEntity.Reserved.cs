namespace Kav.Battle.Units;

public sealed partial class CharacterEntity
{
    public void PrintAIStack(string info) => Log.Warning(info);
}
