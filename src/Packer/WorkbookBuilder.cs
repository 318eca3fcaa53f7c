using Engine.Assets;
using Tools;

namespace Packer;

/// <summary>Makes the designers' workbooks from their texts.</summary>
public static class WorkbookBuilder
{
    /// <summary>Makes the workbooks whose texts are newer, so that edited ones stay.</summary>
    public static void Refresh(string source, string target)
    {
        Directory.CreateDirectory(target);
        foreach (string text in Directory.EnumerateFiles(source, "*.txt"))
        {
            string workbook = Path.Join(target, Path.GetFileNameWithoutExtension(text) + ".xls");
            if (File.GetLastWriteTimeUtc(workbook) < File.GetLastWriteTimeUtc(text))
                SafeFile.Write(workbook, file => WorkbookText.Read(File.ReadAllText(text)).Write(file));
        }
    }
}
