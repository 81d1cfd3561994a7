// The open-ended part of many config records: texts, longs, doubles, bools, nulls and JSON nodes by key.
global using Parameters = System.Collections.Generic.Dictionary<string, object?>;
