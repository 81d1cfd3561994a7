using System.Text;

namespace Quillfen;

/// <summary>
/// Reads the game's tables: rows of cells parted by commas. A cell that begins with a double quote may hold commas, doubled quotes and line breaks;
/// a written \n is a line break everywhere.
/// </summary>
public sealed class ByteReader(byte[] bytes)
{
    static readonly char[] s_signs = [',', '"'];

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
        for (var at = 0; at < line.Length; at++) // On behind the comma that ends a cell.
        {
            var end = line.IndexOfAny(s_signs, at);
            if (end < 0)
                end = line.Length;
            if (end == line.Length || line[end] == ',')
            {
                m_cells.Add(line[at..end]);
                at = end;
                continue;
            }
            at = end + 1;
            if (at == line.Length)
                break;
            if (ReadQuoted(ref line, ref at) is not { } cell)
                return null;
            m_cells.Add(cell);
        }
        return m_cells.Count > 0 ? m_cells : null;
    }

    /// <summary>The cell behind an opening quote, up to the closing one. It may go on for several lines; null if the table ends before it does.</summary>
    string? ReadQuoted(ref string line, ref int at)
    {
        var cell = new StringBuilder();
        while (true)
        {
            var quote = line.IndexOf('"', at);
            if (quote < 0)
            {
                cell.Append(line, at, line.Length - at).Append('\n');
                if (ReadLine() is not { } next)
                    return null;
                (line, at) = (next, 0);
                continue;
            }
            cell.Append(line, at, quote - at);
            at = quote + 1;
            if (at == line.Length || line[at] != '"')
                return cell.ToString();
            cell.Append('"');
            at++;
        }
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
