using System.Text;

namespace Quillfen;

/// <summary>
/// Reads the game's tables: rows of cells parted by commas. A cell that begins with a double quote may hold commas, doubled quotes and line breaks;
/// a written \n is a line break everywhere.
/// </summary>
public sealed class ByteReader(byte[] bytes)
{
    readonly List<string> m_cells = [];
    int m_offset;

    /// <summary>The cells of the next row, or null at the end. The list is the same each time.</summary>
    public List<string>? ReadCSV()
    {
        while (m_offset < bytes.Length && bytes[m_offset] < 0x20)
            m_offset++;
        m_cells.Clear();
        if (ReadLine() is not { } line)
            return null;
        var start = 0;
        var quoted = false;
        var cell = new StringBuilder();
        for (var i = 0; ; i++)
        {
            if (i >= line.Length)
            {
                if (!quoted)
                    break;
                // The quoted cell goes on in the next line.
                if (ReadLine() is not { } next)
                    return null;
                cell.Append(line, start, line.Length - start).Append('\n');
                (line, start, i) = (next, 0, -1);
            }
            else if (quoted)
            {
                if (line[i] != '"')
                    continue;
                cell.Append(line, start, i - start);
                start = i + 1;
                if (start < line.Length && line[start] == '"')
                {
                    cell.Append('"');
                    start = i + 2;
                    i++;
                    continue;
                }
                m_cells.Add(cell.ToString());
                cell.Clear();
                quoted = false;
                // A comma or the end of the line follows the closing quote.
                start = ++i + 1;
                if (i >= line.Length)
                    return m_cells;
            }
            else if (line[i] == ',')
            {
                m_cells.Add(line[start..i]);
                start = i + 1;
            }
            else if (line[i] == '"')
            {
                if (i + 1 >= line.Length)
                    return m_cells.Count > 0 ? m_cells : null;
                quoted = true;
                start = i + 1;
            }
        }
        if (start < line.Length)
            m_cells.Add(line[start..]);
        return m_cells.Count > 0 ? m_cells : null;
    }

    string? ReadLine()
    {
        if (m_offset >= bytes.Length)
            return null;
        var length = bytes.AsSpan(m_offset).IndexOfAny((byte)'\r', (byte)'\n');
        if (length < 0)
            length = bytes.Length - m_offset;
        var line = Encoding.UTF8.GetString(bytes, m_offset, length);
        m_offset += length + 1;
        return line.Replace("\\n", "\n");
    }
}
