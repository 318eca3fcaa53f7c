using Engine.Assets;
using Tools;

namespace Packer;

/// <summary>Makes the designers' workbooks from their texts.</summary>
public static class WorkbookBuilder
{
    /// <summary>Makes the workbooks whose texts have changed. They get the date of their text, which tells.</summary>
    public static void Refresh(string source, string target)
    {
        Directory.CreateDirectory(target);
        foreach (string text in Directory.EnumerateFiles(source, "*.txt"))
        {
            string workbook = Path.Join(target, Path.GetFileNameWithoutExtension(text) + ".xls");
            DateTime date = ContentFile.Follow(new(text)).LastWriteTimeUtc;
            if (File.GetLastWriteTimeUtc(workbook) == date)
                continue;
            SafeFile.Write(workbook, file => WorkbookText.Read(File.ReadAllText(text)).Write(file));
            File.SetLastWriteTimeUtc(workbook, date);
        }
    }
}
