in vec3 vColour;
out vec4 oColour;
void main() { oColour = vec4(tone(vColour), 1.0); }
