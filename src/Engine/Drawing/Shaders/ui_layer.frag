uniform sampler2D uPicture;  // as large as the window
out vec4 oColour;
void main() { oColour = texelFetch(uPicture, ivec2(gl_FragCoord.xy), 0); }
