namespace Kav.Data;

/// <summary>The pictures shown at the very first start.</summary>
public sealed class CutInstallPrologueTable() : Table<int, CutInstallPrologueData>("index");

/// <summary>One picture of the prologue with its voice and caption.</summary>
public sealed class CutInstallPrologueData
{
    public int index;
    public string image_name = "";
    public string voice = "";
    public string desc = "";
}
