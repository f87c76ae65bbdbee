namespace Kav.Battle.Adventure;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class CAdventureSaveManager
{
    public void RemoveLocalSaveData(string key) => LocalEntries.Remove(key);
}
